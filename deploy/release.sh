#!/bin/sh
# Puts a build in place on the server: deploy/release.sh [folder of the build] [folder that nginx serves]
# Whoever comes meanwhile gets one release or the other, never a mixture. After a break, run it again.
set -eu

build=${1:-dist/client}
target=${2:-/srv/energy-client}
if [ ! -s "$build/browser/index.html" ] || [ ! -s "$build/headers.conf" ]; then
  echo "There is no whole client in $build. \"npm run build\" makes one." >&2
  exit 1
fi

# nginx reads the files as a user of its own, whoever has built them and whoever runs this.
umask 022
mkdir -p "$target/browser"
rm -rf "$target/arriving"
cp -R "$build/browser/." "$target/arriving"
chmod -R a+rX "$target/arriving"

# A start page needs the headers of its own build, which allow its script and its hosts. So each has a name of its own, and nginx
# learns of both at once.
page="start-$(cksum <"$build/browser/index.html" | cut -d ' ' -f 1).html"
{
  cat "$build/headers.conf"
  echo "location = /index.html { expires -1; try_files /$page =404; }"
} >"$target/headers.arriving"
cd "$target"
for file in arriving/index.html*; do
  mv "$file" "arriving/$page${file#arriving/index.html}"
done

# Each file takes its place in one step. Those of former releases stay, for tabs that are open.
place() {
  (cd arriving && find . -type f -exec sh -ec '
    which=$1
    shift
    for file; do
      if [ "$which" = all ] || [ ! -e "../browser/$file" ]; then
        mv -f "$file" "../browser/$file"
      fi
    done' place "$1" {} +)
}
(cd arriving && find . -type d -exec sh -c 'cd ../browser && mkdir -p "$@"' mkdir {} +)
# Nobody asks for these yet.
place new

# Those that nginx takes are kept until it takes the new ones, also when this is killed meanwhile. Before the first release there are none.
[ -e headers.former ] || if [ -e headers.conf ]; then ln headers.conf headers.former; else : >headers.former; fi
mv -f headers.arriving headers.conf
if ! nginx -t; then
  if [ -s headers.former ]; then mv -f headers.former headers.conf; else rm headers.conf headers.former; fi
  rm -rf arriving
  echo "nginx doesn't take its configuration. Nothing has changed." >&2
  exit 1
fi
rm -f headers.former
if ! nginx -s reload; then
  echo "nginx isn't running. Start it, then run this again." >&2
  exit 1
fi

place all
rm -rf arriving
echo "The release is in place."
