export const NavigationId = { LIVE: 'live', HISTORY: 'history' } as const;

export interface NavigationIcon {
  readonly name: string;
  readonly color?: string;
  readonly size?: string;
}

/** A page below the live screen of a site, with the pages below it. */
export class NavigationTree {
  constructor(
    readonly id: string,
    /** Relative to the page of the parent. */
    readonly routerLink: string,
    readonly icon: NavigationIcon,
    readonly label: string,
    readonly mode: 'icon' | 'label',
    public children: readonly NavigationTree[],
    readonly parent: NavigationTree | null,
  ) {}

  static of(tree: NavigationTree): NavigationTree {
    return new NavigationTree(tree.id, tree.routerLink, tree.icon, tree.label, tree.mode, tree.children, tree.parent);
  }

  /** The nearest first, the root last. */
  getParents(): NavigationTree[] {
    return this.parent ? [this.parent, ...this.parent.getParents()] : [];
  }

  /** Its address below that of the site. */
  getPath(): string {
    return this.parent ? `${this.parent.getPath()}/${this.routerLink}` : this.routerLink;
  }

  find(path: string): NavigationTree | undefined {
    return this.getPath() === path ? this : this.children.map(child => child.find(path)).find(node => node);
  }

  /** Adds a page below the one with the given id, in the place of a child with the same id if there is one. */
  setChild(parentId: string, child: NavigationTree): void {
    if (this.id !== parentId) {
      this.children.forEach(node => node.setChild(parentId, child));
    } else if (this.children.some(({ id }) => id === child.id)) {
      this.children = this.children.map(node => (node.id === child.id ? child : node));
    } else {
      this.children = [...this.children, child];
    }
  }
}

export const baseNavigationTree = new NavigationTree(NavigationId.LIVE, 'live', { name: 'home-outline' }, 'live', 'icon', [], null);
