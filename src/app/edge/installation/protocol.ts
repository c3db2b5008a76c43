/*
 * Turns the answers of the assistant into the setup protocol. The common part comes first: people,
 * feed-in management, fuse and edge number, with an empty list of lots. The serial numbers are
 * then written into that same object by a separate call, since the number of boxes in a tower
 * differs between systems. Texts are translated here, so the protocol carries the language that
 * was in use when it was built.
 */
import { environment } from '@environments/environment';
import { Category, type ProtocolPerson, type SetupProtocol } from '@shared/jsonrpc/commissioning';
import type { Translate } from '@shared/type/translate';
import { type Answers, type FeedInLimitation, type LineSideMeterFuse, type Person, ratingOf, type SerialNumber } from './answers';
import { FeedInType } from './enums';

const FEED_IN = 'INSTALLATION.PROTOCOL_FEED_IN_MANAGEMENT';
const FUSE = 'INSTALLATION.CONFIGURATION_LINE_SIDE_METER_FUSE';

/**
 * Goes by truthiness, so an answer that was never given reads as no.
 */
export const yesOrNo = (isYes: unknown, translate: Translate): string => translate.instant(isYes ? 'General.yes' : 'General.no');

/** What the protocol of every system begins with. */
export function getCommonProtocolItems(answers: Answers, edgeId: string, translate: Translate): SetupProtocol {
  const { installer, customer, location } = answers;
  const { edgeShortName, theme } = environment;
  // Spreading false adds no key at all, so the location is absent, not empty, where it equals the
  // customer's address. An unanswered isEqualToCustomerData counts as a location of its own.
  return {
    qimo: { id: edgeId },
    installer: { firstname: installer.firstName, lastname: installer.lastName },
    customer: toProtocolPerson(customer, customer.isCorporateClient),
    oem: theme,
    ...(!location.isEqualToCustomerData && { location: toProtocolPerson(location, true) }),
    items: [
      ...feedInItems(answers.feedInLimitation, translate),
      ...fuseItems(answers.lineSideMeterFuse, translate),
      {
        category: Category.EMS_DETAILS,
        name: translate.instant('INSTALLATION.CONFIGURATION_SUMMARY.EDGE_NUMBER', { edgeShortName }),
        value: edgeId,
      },
    ],
    lots: [],
  };
}

/**
 * For a location, hasCompany is passed as true, so its company object is there even when the name
 * in it is undefined.
 */
function toProtocolPerson(person: Person, hasCompany: boolean | undefined): ProtocolPerson {
  const { firstName, lastName, email, phone, street, city, zip, country, companyName } = person;
  return {
    firstname: firstName,
    lastname: lastName,
    email,
    phone,
    address: { street, city, zip, country },
    ...(hasCompany && { company: { name: companyName } }),
  };
}

function feedInItems({ feedInType, maximumFeedInPower }: FeedInLimitation, translate: Translate): SetupProtocol['items'] {
  const item = (name: string, value: string) => ({
    category: Category.FEED_IN_MANAGEMENT,
    name: translate.instant(`${FEED_IN}.${name}`),
    value,
  });
  // At most one of the three lines says yes. The maximum follows only for the dynamic limitation,
  // and is written as 0 where none was entered.
  const is = (type: FeedInType) => yesOrNo(feedInType === type, translate);
  return [
    item('EXTERNAL_CONTROLLER_RECIEVER', is(FeedInType.EXTERNAL_LIMITATION)),
    item('DYNAMIC_LIMITATION', is(FeedInType.DYNAMIC_LIMITATION)),
    item('NO_LIMITATION', is(FeedInType.NO_LIMITATION)),
    ...(feedInType === FeedInType.DYNAMIC_LIMITATION ? [item('MAXIMUM_FEED_IN_VALUE', String(maximumFeedInPower ?? 0))] : []),
  ];
}

function fuseItems(fuse: LineSideMeterFuse, translate: Translate): SetupProtocol['items'] {
  const { category, meterType } = fuse;
  return [
    { category, name: translate.instant(`${FUSE}.METER`), value: meterType },
    { category, name: translate.instant(`${FUSE}.VALUE`), value: String(ratingOf(fuse) ?? '') },
  ];
}

/** The serial numbers come as one list, tower after tower. How many each tower has tells where the next begins. */
export function addProtocolSerialNumbers(
  protocol: Pick<SetupProtocol, 'lots'>,
  serialNumbers: readonly SerialNumber[],
  counts: { firstTower: number; furtherTowers: number },
  categoryKey: string,
  translate: Translate,
): void {
  // Replaces the lots the protocol had, so one call has to bring all numbers. The position counts
  // the empty entries too: they are dropped from the result, but still hold their place in the
  // tower.
  protocol.lots = serialNumbers.flatMap(({ label, value }, position) => {
    if (!value) {
      return [];
    }
    // With 3 boxes in the first tower and 2 in each further one, position 2 is in tower 1,
    // position 4 gives 2 + floor(1 / 2) = 2, and position 5 gives 2 + floor(2 / 2) = 3.
    // furtherTowers has to be above 0 as soon as the list outgrows the first tower.
    const tower = position < counts.firstTower ? 1 : 2 + Math.floor((position - counts.firstTower) / counts.furtherTowers);
    return {
      category: translate.instant(categoryKey, { number: tower, stringNumber: tower }),
      name: translate.instant('INSTALLATION.PROTOCOL_SERIAL_NUMBERS.SINGLE_SERIAL_NUMBER', { label }),
      serialNumber: value,
    };
  });
}
