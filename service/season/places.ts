/** Where invented clubs are at home, and what invented people are called there. */
export interface Place {
  /** As flags and moments know the country. */
  code: string
  /**
   * Names a list in `people` instead of holding it, so that countries can share one: Belgium and
   * the Netherlands both say 'dutch', Sweden, Denmark and Norway 'nordic'. As the type is taken
   * from the keys of `people`, a misspelt list doesn't compile, and renaming a list there means
   * renaming it in the countries that use it.
   */
  people: keyof typeof people
  cities: readonly string[]
}

/**
 * Keeps just the key of the name list, because `places` is built while the module loads and
 * `people` is declared further down: reading `people` in here would throw before it is
 * initialised. The list is looked up later, when a person is named. Cities are parted at comma and
 * space together, so "Salt Lake", "St. Louis" and "La Paz" stay whole. Norway and Croatia are
 * among the countries that give no cities and serve for the names of people. Squads draw a foreign
 * player's country from the keys of `places`, so adding or moving an entry can change who plays
 * where.
 */
const place = (code: string, names: Place['people'], cities = ''): Place => ({
  code,
  people: names,
  cities: cities.split(', '),
})

/** By country as the service writes it. */
export const places: Readonly<Record<string, Place>> = {
  England: place(
    'GB-ENG',
    'english',
    'Norwich, Bristol, Derby, Plymouth, Carlisle, Exeter, Lincoln, Oxford, Reading, Hull, Ipswich, Luton, Preston, Stockport, Swindon, Wigan, York, Lancaster, Durham, Truro, Bath, Gloucester, Worcester, Dover',
  ),
  Spain: place(
    'ES',
    'spanish',
    'Burgos, Cádiz, Murcia, Oviedo, Santander, Toledo, Vigo, Zaragoza, Málaga, Logroño, Huelva, Lugo',
  ),
  Germany: place(
    'DE',
    'german',
    'Kassel, Bremen, Rostock, Lübeck, Erfurt, Würzburg, Ulm, Osnabrück, Kiel, Mannheim, Potsdam, Trier, Regensburg, Göttingen, Jena, Siegen, Bonn, Hagen',
  ),
  Italy: place(
    'IT',
    'italian',
    'Modena, Perugia, Trento, Pisa, Bari, Verona, Ravenna, Siena, Udine, Lecce, Cremona, Ancona',
  ),
  France: place(
    'FR',
    'french',
    'Dijon, Nantes, Tours, Rouen, Grenoble, Limoges, Bayonne, Toulon, Amiens, Angers, Caen, Nancy, Pau, Castres',
  ),
  Netherlands: place(
    'NL',
    'dutch',
    'Haarlem, Leiden, Breda, Zwolle, Arnhem, Delft, Maastricht, Tilburg, Deventer, Alkmaar',
  ),
  Portugal: place(
    'PT',
    'portuguese',
    'Braga, Évora, Faro, Aveiro, Leiria, Setúbal, Viseu, Coimbra, Guarda, Beja',
  ),
  Belgium: place(
    'BE',
    'dutch',
    'Gent, Leuven, Namur, Mons, Ostend, Kortrijk, Hasselt, Mechelen, Aalst, Liège, Ypres, Dinant',
  ),
  Scotland: place(
    'GB-SCT',
    'english',
    'Dundee, Perth, Inverness, Stirling, Falkirk, Paisley, Ayr, Aberdeen, Elgin, Oban',
  ),
  Turkey: place('TR', 'turkish', 'Bursa, İzmir, Konya, Adana, Samsun, Trabzon, Kayseri, Sivas, Rize, Mersin'),
  Sweden: place(
    'SE',
    'nordic',
    'Gävle, Umeå, Luleå, Örebro, Västerås, Växjö, Karlstad, Linköping, Jönköping, Borås, Lund, Kalmar, Skövde, Falun',
  ),
  Denmark: place(
    'DK',
    'nordic',
    'Aalborg, Odense, Esbjerg, Kolding, Randers, Horsens, Vejle, Roskilde, Viborg, Skive, Ribe, Holstebro',
  ),
  Norway: place('NO', 'nordic'),
  Poland: place(
    'PL',
    'slavic',
    'Lublin, Gdynia, Opole, Radom, Toruń, Kielce, Olsztyn, Rzeszów, Zabrze, Katowice, Gliwice, Płock',
  ),
  'Czech-Republic': place('CZ', 'slavic'),
  Croatia: place('HR', 'slavic'),
  USA: place(
    'US',
    'english',
    'Boston, Chicago, Denver, Seattle, Portland, Austin, Memphis, Omaha, Tucson, Tampa, Detroit, Phoenix, Houston, Oakland, Buffalo, Nashville, Charlotte, Cleveland, St. Louis, Miami, Atlanta, Dallas, Orlando, Baltimore, Albany, Boise, Raleigh, Tulsa, Salt Lake, New Orleans, Cincinnati, Honolulu',
  ),
  Mexico: place(
    'MX',
    'spanish',
    'Mérida, Oaxaca, Durango, Colima, Tampico, Saltillo, Celaya, Jalapa, Tepic, La Paz',
  ),
  Brazil: place(
    'BR',
    'portuguese',
    'Recife, Natal, Manaus, Belém, Curitiba, Campinas, Maceió, Aracaju, Cuiabá, Goiânia, Joinville, Londrina',
  ),
  Argentina: place(
    'AR',
    'spanish',
    'Mendoza, Salta, Tucumán, Paraná, Neuquén, San Juan, Posadas, Ushuaia, La Rioja, Jujuy',
  ),
  Uruguay: place('UY', 'spanish'),
  Chile: place('CL', 'spanish'),
  Colombia: place('CO', 'spanish'),
  'Saudi-Arabia': place(
    'SA',
    'arabic',
    'Tabuk, Abha, Hail, Najran, Jizan, Yanbu, Taif, Buraidah, Dammam, Medina',
  ),
  Japan: place(
    'JP',
    'japanese',
    'Sapporo, Sendai, Nagano, Nara, Okayama, Matsuyama, Kochi, Akita, Toyama, Gifu, Oita, Naha',
  ),
  'South-Korea': place(
    'KR',
    'korean',
    'Busan, Daegu, Ulsan, Gwangju, Daejeon, Suwon, Jeju, Pohang, Gimpo, Asan, Jinju, Andong',
  ),
  Australia: place(
    'AU',
    'english',
    'Hobart, Darwin, Cairns, Geelong, Ballarat, Newcastle, Wollongong, Bendigo, Townsville, Albany, Dubbo, Broome',
  ),
  India: place('IN', 'indian', 'Pune, Jaipur, Lucknow, Indore, Kochi, Nagpur, Surat, Ranchi, Bhopal, Mysuru'),
  'South-Africa': place('ZA', 'english'),
  'New-Zealand': place('NZ', 'english'),
  Pakistan: place('PK', 'indian'),
  'Sri-Lanka': place('LK', 'indian'),
  Bangladesh: place('BD', 'indian'),
}

/**
 * Parts the names at single spaces, unlike the cities: a name of two words would fall apart into
 * two names, and a doubled space would leave an empty one. Hyphens keep a name together, as in
 * "Al-Amri" or "Do-yun". The three lists are drawn from separately and needn't be equally long;
 * the English ones hold 16, 12 and 22 names, which makes 16 × 22 = 352 different men. This has to
 * stand above `people`, which calls it while the module loads.
 */
const names = (men: string, women: string, families: string) => ({
  men: men.split(' '),
  women: women.split(' '),
  families: families.split(' '),
})

/**
 * Squads draw again until a name is new to the team, so a list has to give clearly more pairs than
 * a squad has players, or that loop wouldn't end. The tightest case is Arabic, with 10 men's names
 * × 10 families = 100 pairs for the 20 footballers of a national side, who are all named from the
 * home list. There is no type annotation on purpose of the keys: a plain record of strings would
 * widen `Place['people']` to any string and lose the check. Adding, removing or moving names can
 * rename players that a seed gave before.
 */
export const people = {
  english: names(
    'Adam Ben Callum Dylan Ellis Finn George Harvey Isaac Jude Kieran Lewis Miles Noah Oscar Reece',
    'Abbie Beth Clara Edie Freya Grace Heidi Isla Maya Nell Poppy Ruby',
    'Ashdown Barlow Carver Denholm Eastwood Fairley Garrick Holloway Ingram Jessop Kemble Langley Marlow Norwood Osgood Pickering Radley Selwyn Thorne Underhill Wakefield Yardley',
  ),
  spanish: names(
    'Álvaro Bruno Carlos Diego Emilio Hugo Iván Javier Lucas Marcos Nicolás Pablo Rubén Sergio',
    'Alba Carla Elena Irene Lucía Marina Noa Paula Rocío Sara',
    'Aguirre Benítez Cárdenas Durán Escobar Fuentes Galindo Herrero Ibarra Lozano Montoya Navarro Olmedo Peralta Quiroga Robles Salcedo Tejada Urrutia Villalba',
  ),
  german: names(
    'Anton Benno Emil Felix Hannes Jakob Jonas Konrad Lars Matthis Niklas Paul Till Yannick',
    'Anna Clara Emma Greta Ida Johanna Lea Mila Nele Romy',
    'Adler Brandt Dreyer Ebert Falk Gruber Hartwig Jahn Keller Lindner Merz Neuhaus Ott Pfeiffer Reuter Seidel Thiele Ulbrich Vogt Winkler',
  ),
  italian: names(
    'Andrea Davide Elia Fabio Gabriele Ivan Luca Matteo Nicola Pietro Riccardo Simone',
    'Alice Bianca Chiara Elisa Giulia Marta Noemi Sofia',
    'Amato Barone Caruso Donati Ferri Galli Lombardi Mancini Neri Orlando Pagano Ricci Santoro Testa Valli Zanetti',
  ),
  french: names(
    'Adrien Bastien Clément Damien Étienne Gabriel Hugo Julien Léo Mathis Nathan Rémi Théo Yanis',
    'Alix Camille Élise Inès Jade Léa Manon Zoé',
    'Aubert Blanchard Carpentier Delmas Faure Garnier Lacroix Marchand Noël Perrin Renard Sauvage Tessier Vasseur Diallo Koné',
  ),
  dutch: names(
    'Bram Daan Finn Gijs Jelle Joris Lars Mees Niels Ruben Sem Thijs',
    'Anouk Fenna Ilse Lotte Maud Noor Saar Tess',
    'Bakker Claes Dekker Evers Goossens Hendriks Jansens Kuiper Maes Nijland Peeters Smits Verbeek Willems',
  ),
  portuguese: names(
    'André Caio Diogo Fábio Gonçalo Igor João Leandro Miguel Rafael Tiago Vítor',
    'Ana Beatriz Catarina Inês Joana Marta Rita Sofia',
    'Almeida Barros Cardoso Dias Esteves Fonseca Guimarães Lopes Macedo Nogueira Pacheco Queirós Ramalho Teixeira Vasques',
  ),
  turkish: names(
    'Arda Berk Cem Deniz Emre Kaan Mert Okan Selim Yiğit',
    'Aylin Defne Ece Selin Zeynep',
    'Aksoy Bulut Çetin Demir Erdem Güneş Kaya Özkan Şahin Tekin Yıldız',
  ),
  nordic: names(
    'Anders Emil Filip Gustav Henrik Isak Jonas Kasper Lukas Magnus Nils Oskar Viktor',
    'Astrid Ebba Freja Ingrid Linnea Maja Saga Tuva',
    'Ahlström Berglund Dahl Ekström Fors Hagen Iversen Kjær Lindqvist Mortensen Nyberg Østergaard Sandberg Thorsen Vinter',
  ),
  slavic: names(
    'Adam Dawid Filip Jakub Jan Kamil Marek Oliver Patrik Tomasz',
    'Alena Eva Hana Iga Lenka Petra Zofia',
    'Bartoš Černý Dudek Horák Janik Kovač Malý Nowicki Pavlić Sokol Urban Wilk Zeman',
  ),
  arabic: names(
    'Ali Fahad Hamad Khalid Majed Nawaf Omar Saad Sami Yasir',
    'Amal Huda Noura Reem Salma',
    'Al-Amri Al-Bishi Al-Dosari Al-Faraj Al-Harbi Al-Malki Al-Otaibi Al-Qahtani Al-Shehri Al-Zahrani',
  ),
  japanese: names(
    'Daiki Haruto Kaito Kenta Ren Riku Shota Sora Takumi Yuto',
    'Aoi Hina Mei Rin Sakura Yui',
    'Aoki Endo Fujii Hayashi Ishida Kimura Matsuda Nakano Ogawa Sakai Takeda Ueda Yamane',
  ),
  korean: names(
    'Do-yun Hyun-woo Jae-min Ji-ho Jun-seo Min-jun Seo-jun Tae-yang Woo-jin',
    'Ha-eun Ji-woo Seo-yeon Su-bin Yu-na',
    'Ahn Bae Cho Han Jang Jeong Kang Lim Moon Oh Seo Shin Yoon',
  ),
  indian: names(
    'Aarav Dev Farhan Imran Karan Nikhil Pranav Rahul Rohan Sanjay Tariq Vikram',
    'Anika Diya Ishani Meera Priya Tara',
    'Bhatt Chaudhary Desai Fernando Hossain Iyer Joshi Kulkarni Mehta Nair Perera Rahman Sethi Verma',
  ),
}
