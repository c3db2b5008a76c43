import type { Edge } from '@shared/edge/edge';
import type { UserRecord } from '@shared/jsonrpc/login';
import { Role } from '@shared/type/role';

/** The test tool's card shows to those who have once opened the tool by its address. */
export const JsonrpcTestPermission = {
  canSee: (user: Pick<UserRecord, 'settings'> | null, edge: Edge) =>
    edge.isVersionAtLeast('2024.4.1') && edge.roleIsAtLeast(Role.ADMIN) && user?.settings?.['jsonrpcTest'] === true,
};
