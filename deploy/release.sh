#!/bin/sh
# Puts a build in place on the server: deploy/release.sh [folder of the build] [folder that nginx serves]
# Whoever comes meanwhile gets one release or the other, never a mixture. Files with a hash in their name stay for tabs that are open.
set -eu

build=${1:-dist/client}
target=${2:-/srv/energy-client}
if [ ! -f "$build/browser/index.html" ]; then
  echo "There is no client in $build. \"npm run build\" makes one." >&2
  exit 1
fi

# Copied beside the served files, each then takes its place in one step.
mkdir -p "$target/browser"
rm -rf "$target/arriving"
cp -R "$build/browser" "$target/arriving"
place() {
  (cd "$target/arriving" && find . -type f "$@" -exec sh -c '
    for file; do
      mkdir -p "../browser/${file%/*}"
      mv -f "$file" "../browser/$file"
    done' place {} +)
}
place ! -path './index.html*'

# The new start page needs the new headers: the old ones may forbid its hosts. They also allow the script in the former start page,
# which is served until it is replaced.
touch "$target/headers.conf"
cp "$target/headers.conf" "$target/headers.former"
former=$(grep -o "'sha256-[^']*'" "$target/headers.former" | head -n 1)
sed "s|script-src 'self'[^;]*|& $former|" "$build/headers.conf" >"$target/headers.conf"
if ! { nginx -t && nginx -s reload; }; then
  mv "$target/headers.former" "$target/headers.conf"
  echo "nginx isn't running, or doesn't take its configuration. Nothing has changed." >&2
  exit 1
fi
# Until its new workers have taken over.
sleep 1

place
rm -r "$target/arriving" "$target/headers.former"
echo "The release is in place."
