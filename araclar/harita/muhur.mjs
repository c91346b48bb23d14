// The world is frozen: castles, mines and stored marches of every player count on each cell, each class and their order.
export const MUHURLER = {
  "gorsel/zemin/k-sinif.bin": "5f38d02413cee45a3483f6859b7c63af33914f3bdbf2e525fbb104cfe50b3e15",
  "veri/harita.json": "2995c0053bec883fc6c68a30b47c03a4177ef935725e9e88476a754165874145",
};
