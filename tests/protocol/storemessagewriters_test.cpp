#include "protocol/wirenotation.h"

namespace velmo::protocol {

// The first number says what the store shall show; without its field the value is 0 or empty.
TEST(ClientMessages, StoreOffersByAction)
{
    expectClientMessages({
        {250, "", "FA"},
        {251, "1:{1:0 5:77 7:2 8:1}", "FB 00 02 01"},
        {251, "1:{1:1 2:3}", "FB 01 03 00 00"},
        {251, "1:{1:2 3:{1:'Mounts' 2:'new'}}", "FB 02 'Mounts' 'new' 00 00"},
        {251, "1:{1:3 4:9}", "FB 03 09 00 00"},
        {251, "1:{1:4 5:77 7:2 8:1}", "FB 04 4D000000 02 01"},
        {251, "1:{1:4 6:'lamp'}", "FB 04 00000000 00 00"},
        {251, "1:{1:5 6:'lamp'}", "FB 05 'lamp' 00 00"},
        {251, "1:{1:5 5:77}", "FB 05 '' 00 00"},
    });
}

TEST(ClientMessages, StorePurchasesByKind)
{
    expectClientMessages({
        {252, "1:7 2:0 3:'Bob'", "FC 07000000 00"},
        {252, "1:7 2:1 3:'Bob' 5:2", "FC 07000000 01 'Bob'"},
        {252, "1:7 2:9 3:'Bob' 4:'Ost'", "FC 07000000 09 'Ost'"},
        {252, "1:7 2:10 3:'Bob' 5:2", "FC 07000000 0A 'Bob' 02"},
        {252, "1:7 2:11 6:'North' 7:4 8:'Harbour'", "FC 07000000 0B 'North' 04 'Harbour'"},
        {252, "1:7 2:12 3:'Bob' 9:'Ann'", "FC 07000000 0C 'Ann'"},
    });
}

TEST(ClientMessages, StoreEventsByKind)
{
    expectClientMessages({
        {233, "1:0 2:7", "E9 00 07000000"},
        {233, "1:0 6:60", "E9 00 00000000"},
        {233, "1:1 3:'new'", "E9 01 'new'"},
        {233, "1:2 4:3", "E9 02 03"},
        {233, "1:3 6:60", "E9 03 3C000000"},
        {233, "1:4 5:'new'", "E9 04"},
    });
}

TEST(ClientMessages, StoreRequests)
{
    expectClientMessages({
        {232, "1:7", "E8 07000000"},
        {239, "1:'Ann' 2:25", "EF 'Ann' 19000000"},
        {253, "1:20", "FD 14"},
        {254, "1:2 2:20", "FE 02000000 14"},
        {201, "1:7", "C9 07000000"},
    });
}

TEST(ClientMessages, DailyRewards)
{
    expectClientMessages({
        {216, "", "D8"},
        {217, "", "D9"},
        {218, "1:1 2:{1:{1:42} 4:2} 2:{1:{1:43} 4:1}", "DA 01 02 2A00 02 2B00 01"},
    });
}

}
