/*
 * Lists the branches of the broker as one table, a record for each branch name of each city. The
 * position of a name within its city decides the rest: its number, its small shift on the map, its
 * telephone numbers and the person in charge. An untidy broker gets the generated cities on top of
 * the ten written out here.
 */
import { table } from '../../records';
import { answered, type Handler } from '../handlers';

type Branch = [city: string, pincode: string, longitude: number, latitude: number, names: string[]];

/**
 * A city can have four names at most, because the shifts and `people` have four entries each. The
 * second name of PUNE becomes PUN2 at 73.8567 + 0.05 = 73.9067 and 18.5204 + 0.07 = 18.5904.
 */
const branches: Branch[] = [
  ['PUNE', '411001', 73.8567, 18.5204, ['Shantinagar', 'Riverbank', 'Hillside', 'Station']],
  ['MUMBAI', '400001', 72.8777, 19.076, ['Harbour', 'Mill Road', 'Lake View']],
  ['Nashik', '422001', 73.7898, 19.9975, ['Old Market']],
  ['NAGPUR', '440001', 79.0882, 21.1458, ['Orange Street']],
  ['AHMEDABAD', '380001', 72.5714, 23.0225, ['Textile Square', 'East Gate']],
  ['SURAT', '395001', 72.8311, 21.1702, ['Diamond Lane']],
  ['INDORE', '452001', 75.8577, 22.7196, ['Palace Road']],
  ['HYDERABAD', '500001', 78.4867, 17.385, ['Pearl Market']],
  ['BENGALURU', '560001', 77.5946, 12.9716, ['Garden Road', 'Tech Park']],
  ['NEW DELHI', '110001', 77.209, 28.6139, ['Central Circle', 'South End']],
];

/**
 * Ten names with nineteen endings make 190 cities, 200 with those above. Number 20, counted from
 * 0, is Krishnanagar: pincode 500021, longitude 73 + 1 * 0.8 = 73.8, latitude 12 + 7 = 19.
 */
const names = 'Rama Krishna Shiva Govinda Surya Chandra Indra Vara Deva Ganga'.split(' ');
const ends =
  'pur nagar garh gaon ganj wadi patnam kot palli giri bad ghat halli puram keri kheda vadi sar tal'.split(
    ' ',
  );

/** A large broker is in two hundred cities. */
const furtherCities = names
  .flatMap((name) => ends.map((end) => name + end))
  .map((city, at): Branch => [city, String(500_001 + at), 73 + (at % 19) * 0.8, 12 + (at % 13), ['Station']]);

const people = ['Meera Joshi', 'Arun Pillai', 'Farida Khan', 'Dev Malhotra'];

/** The branches of the broker, longitude before latitude. */
export const GetBranchDetailsForApp: Handler = ({ broker }) =>
  answered(
    table(
      [...branches, ...(broker.isUntidy ? furtherCities : [])].flatMap(
        ([city, pincode, longitude, latitude, names]) =>
          names.map((name, at) => [
            `${city.slice(0, 3)}${at + 1}`,
            name,
            `${at + 2}nd floor, Lotus Arcade, ${14 + at} Station Road`,
            (longitude + [0, 0.05, -0.06, 0.02][at]!).toFixed(4),
            (latitude + [0, 0.07, 0.03, -0.06][at]!).toFixed(4),
            city,
            pincode,
            `020 5550 14${at}0,020 5550 14${at}1`,
            at + 1,
            'A',
            people[at]!,
            at === 0 ? 'Main branch of the district' : 'Sub-branch',
          ]),
      ),
    ),
  );
