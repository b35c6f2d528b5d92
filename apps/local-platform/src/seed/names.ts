const words = (text: string) => text.trim().split(/\s+/);

/** First names in two lists, so that the portraits fit them. */
export const FIRST_NAMES = {
  longHaired: words(`
    Ada Aisha Alma Amelia Ana Anika Astrid Beatriz Camille Chiara Chloe Clementine Daniela Edith Elena Elif
    Emma Esther Fatima Fiona Freya Grace Hana Hazel Helen Ida Imani Ines Iris Isla Jade Johanna Josephine Judith Jun
    Kaia Karin Keira Lakshmi Layla Leila Leonie Lina Lucy Maeve Maja Mariam Marta Matilda Maya Mila Nadia Nadine Naomi Nia
    Nina Nora Odette Olive Paloma Petra Priya Rania Rosa Ruth Sana Selma Signe Sofia Soraya Stella Tala
    Tessa Thea Uma Vera Wanjiru Willow Yara Yuki Zadie Zoe`),
  shortHaired: words(`
    Adam Ahmed Alexei Anders Andre Arjun August Basil Ben Caleb Carlos Casper Chen Cyrus Dario David Diego
    Dmitri Edgar Eli Emil Enzo Ethan Farid Felix Finn Gabriel Gustav Hamza Hassan Henry Hugo Ibrahim Isaac
    Ivan Jack Jamal Jasper Joaquin Joel Jonah Kai Karim Kenji Kwame Leo Liam Lorenzo Lucas Magnus Malik
    Marco Mateus Max Miguel Milo Nathan Nico Noah Oliver Omar Oscar Otto Pavel Quentin Rafael Ravi Reza
    Rohan Ruben Samir Santiago Sebastian Silas Tariq Tomas Tunde Victor Wei Xavier Yusuf Zach`),
};

export const LAST_NAMES = words(`
  Abbott Abiodun Acosta Ahmadi Almeida Andersson Antonelli Arslan Asante Bailey Bakker Banerjee Barros
  Bauer Becker Bennett Bergstrom Bianchi Boateng Bouchard Bradley Brennan Brooks Castillo Chandra Chang
  Chavez Cohen Costa Crawford Dahl Daniels Delgado Demir Desai Diallo Dubois Duarte Eriksen Espinoza Evans
  Farah Ferrari Fischer Fleming Fofanah Foster Fournier Garcia Georgiou Ghosh Gibson Gomez Grant Greene
  Gupta Haddad Hall Hansen Harper Hassan Hayes Hernandez Hoang Hoffmann Holt Horvat Hughes Hussain Ito
  Ivanova Jackson Jansen Jimenez Johansson Kamara Kapoor Kaur Keller Khalil Kim Klein Kovacs Kruger Kumar
  Lambert Larsen Laurent Leclerc Lee Lehtinen Lewis Lopez Lund Macdonald Mahmoud Marino Martin Mbeki Mendes
  Meyer Mitchell Molina Moreau Morgan Morris Murphy Nakamura Nasser Ndiaye Nguyen Nielsen Novak Nunes
  Obi Ochoa Olsen Ortiz Osei Owens Palmer Papadakis Park Patel Pereira Perez Pham Popov Price Quinn Rahman
  Ramirez Reid Reyes Ricci Rivera Roberts Romero Rossi Ruiz Russo Saito Salazar Santos Sato Schmidt Shah
  Sharma Silva Singh Soto Stewart Sullivan Suzuki Takahashi Tan Teixeira Thomas Torres Tran Turner Vance
  Vega Vogel Walker Wang Watanabe Weber Williams Wong Wright Yamamoto Yilmaz Young Zhang Zimmermann`);
