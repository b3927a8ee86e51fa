#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, StoreButtonAndBalances)
{
    expectServerMessages({
        {"19 01 00", "1:1 2:0"},
        {"A8 04 E8030000 02 01", "1:{1:4 5:1000 7:2 8:1}"},
        {"F2 01", "1:1"},
        {"DF 00", "1:0"},
        {"DF 01 64000000 32000000 F6FFFFFF 05000000", "1:1 2:{1:100 2:50 3:-10 4:5}"},
        // Charm points and quest flags come as small signed numbers.
        {"EE 01 0000000001000000", "1:1 2:4294967296"},
        {"EE 1E F6FFFFFF", "1:30 3:-10"},
        {"EE 3C 05000000", "1:60 3:5"},
    });
}

TEST(ServerMessages, StoreOffers)
{
    expectServerMessages({
        {"FB 0200 'Houses' 01 02 'a.png' 'b.png' '' 'Lamps' 00 00 'Houses'",
         "1:{1:'Houses' 3:1 4:'a.png' 4:'b.png' 5:''} 1:{1:'Lamps' 3:0 5:'Houses'}"},
        {"FC 'Mounts' 00000000 02 02 'new' 'old' 'new' 0000", "1:'Mounts' 3:2 4:'new' 4:'old' 5:'new'"},
        // An offer that can be bought, and one with two reasons against it and a sale price.
        {"FC 'Mounts' 07000000 00 00 '' 0100 "
         "'Horse' 02 "
         "07000000 0100 64000000 00 00 00 "
         "08000000 0500 C8000000 01 01 02 'Poor' 'Late' 02 E8030000 FA000000 "
         "00 'horse.png' 01 'Ground' 0300 04000000 01 0100 'Saddle' 03 2A00",
         "1:'Mounts' 2:7 3:0 5:'' 6:{1:'Horse' 2:{1:7 2:1 3:100 5:1 7:0 9:0} "
         "2:{1:8 2:5 3:200 4:250 5:0 6:'Poor' 6:'Late' 7:2 8:1000 9:1} "
         "3:{1:0 2:'horse.png'} 4:1 5:'Ground' 6:3 7:4 8:1 9:{1:'Saddle' 2:{1:3 5:42}}}"},
        // Two categories have more to tell, by their exact names.
        {"FC 'Home' 00000000 00 00 '' 0000 01 'big.png' 05 'lamp' 00 02 0A",
         "1:'Home' 3:0 5:'' 7:{1:'big.png' 2:{1:5 6:'lamp' 7:0 8:2}} 8:10"},
        {"FC 'Search' 00000000 00 00 '' 0000 01", "1:'Search' 3:0 5:'' 9:1"},
        {"FC 'search' 00000000 00 00 '' 0000", "1:'search' 3:0 5:''"},
        {"EA 07000000 'Fine'", "1:7 2:'Fine'"},
    });
}

TEST(ServerMessages, StorePurchaseData)
{
    expectServerMessages({
        {"E1 07000000 01", "1:7 2:1"},
        {"E1 07000000 09 01 02 'Ost' 01 00 02 'West' 00 01 00 01 00 01 01 00",
         "1:7 2:9 3:{1:1 2:{1:'Ost' 2:1 3:0 4:2} 2:{1:'West' 2:0 3:1 4:0} 3:{1:1 2:0 3:1 4:1 5:0}}"},
        {"E1 07000000 0B 'Ann' 02 'North' 'South' 02 01 04 01 'Harbour' 01",
         "1:7 2:11 4:{1:'Ann' 2:'North' 2:'South' 3:1 3:4 4:'Harbour' 5:1}"},
        {"E1 07000000 0C 01 'Ann' 'Ost' 'Druid' 6400", "1:7 2:12 6:{1:'Ann' 2:'Ost' 3:'Druid' 4:100}"},
    });
}

TEST(ServerMessages, StoreTransactions)
{
    expectServerMessages({
        {"FD 01000000 05000000 01 07000000 E8030000 02 9CFFFFFF 01 'Horse' 01",
         "1:1 2:5 3:{1:7 2:1000 3:2 4:-100 5:'Horse' 6:1 7:1}"},
        {"CB 07000000 00 E8030000 'Sold' 'Ann' 9CFFFFFF 64000000 F6FFFFFF",
         "1:7 2:0 3:{1:1000 2:'Sold' 3:'Ann' 4:-100 5:100 6:-10}"},
        {"CB 07000000 01 'Ann' 0A000000 04000000 06000000 64000000 90010000 0100 E8030000 'Sold' 01 F6FFFFFF",
         "1:7 2:1 4:{1:'Ann' 2:10 3:4 4:6 5:100 6:400 7:{1:1000 2:'Sold' 3:1 4:-10}}"},
        {"CB 07000000 02", "1:7 2:2"},
    });
}

}
