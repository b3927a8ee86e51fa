#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "endtoend/reading.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "shared/numbers.h"
#include "store/storestorage.h"
#include "world/subjects/coins.h"
#include "world/subjects/death.h"

using velmo::config::EClientOption;

namespace {

class Store : public Play {
protected:
    void open()
    {
        enterWorld();
        client->clickText("Store");
        client->find("newOffers");
    }

    /// Waits for the offers.
    void showShelf(const QString& shelf, const QString& subshelf = {})
    {
        client->click(client->findText(shelf, client->find("categories")));
        if (!subshelf.isEmpty())
            client->click(client->findText(subshelf, client->find("categories")));
        client->find("offers");
    }

    int coins() { return aldric().account->coins; }
    int coinsOnClient() const { return client->session().getStoreStorage()->getBalance().totalBalance; }
    int piecesInInbox(const char* name)
    {
        return localworld::countByType(
            aldric().worn(localworld::ESlot::StoreInbox)->everythingInside())[world().scenery.type(name).id];
    }
};

}

TEST_F(Store, SellsAMountOnce)
{
    open();
    constexpr int Ready = 1;
    EXPECT_TRUE(waitFor([&] { return client->find("featuredPicture")->property("status").toInt() == Ready; }));
    client->picture("store-home");
    client->clickText("Riding Lizard");
    EXPECT_TRUE(waitFor([this] { return client->find("offers")->hasActiveFocus(); })) << "the start page had it";
    const int before = coins();
    showShelf("Looks", "Mounts");
    client->clickText("Grey Wolf");
    client->picture("store-offers");

    click("buy1202");
    client->find("dontAskAgain");
    client->picture("store-confirmation");
    client->press(Qt::Key_Return);
    EXPECT_FALSE(client->shows("dontAskAgain")) << "Return spends nothing";

    click("buy1202");
    click("buy");
    client->findText("Grey Wolf is yours.");
    client->picture("store-success");
    EXPECT_EQ(coins(), before - 640);
    client->press(Qt::Key_Return);
    client->findText("You have this already.");
    EXPECT_FALSE(client->find("buy1202")->isEnabled());
    EXPECT_TRUE(waitFor([&] { return coinsOnClient() == coins(); }));
}

TEST_F(Store, LeadsBackToTheRewardWall)
{
    client->signIn("free@velmo.example");
    client->play("Pia");
    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::DAILY_REWARD_DIALOG));
    click("getPremium");
    client->find("categories");
    client->press(Qt::Key_Escape);
    client->find("getPremium");
}

TEST_F(Store, CountsCoinsAndThingsHoweverFastThePlayerClicks)
{
    client->options->setBoolOption(EClientOption::StoreAskBeforeBuyingProducts, false);
    open();
    const int before = coins();
    showShelf("Supplies", "Potions");
    client->clickText("Mana Potion");
    client->find("buy1104");
    client->waitForFrames();
    const QPoint button = client->middleOf(client->find("buy1104"));
    for (int i = 0; i < 7; ++i)
        client->click(button);
    client->findText("20 x Mana Potion are yours.");
    client->press(Qt::Key_Return);

    ASSERT_TRUE(waitFor([&] { return coinsOnClient() == coins(); }));
    const int purchases = (before - coins()) / 3;
    EXPECT_GE(purchases, 1);
    EXPECT_EQ(piecesInInbox("mana potion"), 20 * purchases);

    aldric().account->coins = 2;
    ASSERT_TRUE(waitFor([&] { return !client->find("buy1104")->isEnabled(); }));
    client->waitForFrames();
    EXPECT_EQ(client->middleOf(client->find("buy1104")), button) << "the mouse of who buys twice is there";
}

TEST_F(Store, FindsOffersAndSaysWhatIsInTheWay)
{
    open();
    click("search");
    client->type("prey");
    client->press(Qt::Key_Return);
    client->findText("Search Results");
    client->clickText("Third Prey");
    aldric().account->coins = 12;
    client->findText("Not enough coins");
    client->picture("store-search");

    click("search");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("flying carpet");
    client->press(Qt::Key_Return);
    client->findText("Nothing in the store fits \"flying carpet\".");
    client->press(Qt::Key_Return);
    client->find("newOffers");
}

TEST_F(Store, ShowsWhereTheCoinsWent)
{
    open();
    aldric().account->record<localworld::TPurse>().history.front().amount = 100'000'000;
    click("history");
    client->findText("+100,000,000");
    client->picture("store-history");
    EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "");
    click("transactions");
    EXPECT_GE(client->find("transactions")->property("currentIndex").toInt(), 0);
    click("nextPage");
    client->findText("Page 2 of 3");
    EXPECT_EQ(client->find("transactions")->property("currentIndex"), -1);
    client->clickText("Coins sold on the market");
    client->press(Qt::Key_Return);
    client->findText("Transaction Details");
    client->findText("41,200");
    client->picture("store-details");
    EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "");
    client->press(Qt::Key_Escape);

    // An auction costs coins, too.
    click("sellCharacter");
    const QQuickItem* const balance = client->find("auctionBalance");
    EXPECT_TRUE(waitFor([&] {
        return balance->property("text") ==
               velmo::shared::formatNumberWithSeparators(aldric().account->transferableCoins);
    }));
    client->picture("store-auction");
    client->press(Qt::Key_Escape);
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(client->shows("history"));
}

TEST_F(Store, AsksWhatAServiceNeedsToKnow)
{
    open();
    const int before = coins();
    showShelf("Character", "Services");
    client->clickText("New Name");
    click("buy1501");
    client->findText("Enter the new name of your character.");
    client->type("Aldric the Second");
    client->press(Qt::Key_Return);
    client->findText("Do you want to buy this?");
    EXPECT_FALSE(client->shows("dontAskAgain"));
    click("buy");
    client->findText("New Name is yours.");
    client->press(Qt::Key_Return);
    EXPECT_EQ(coins(), before - 140);

    client->clickText("World Transfer");
    click("buy1502");
    client->findText("This Transfer Is Possible");
    client->picture("store-transfer");
    // On, back, on again, and the box is ticked.
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Tab, Qt::Key_Return, Qt::Key_Return, Qt::Key_Space})
        client->press(key);
    client->picture("store-transfer-confirmation");
    click("next");
    click("cancel");
    EXPECT_EQ(coins(), before - 140);

    client->clickText("New Main Character");
    click("buy1503");
    client->find("characters");
    client->clickText("Brenna");
    client->picture("store-main-character");
    click("buyNow");
    click("buy");
    client->findText("New Main Character is yours.");
    client->press(Qt::Key_Return);
    EXPECT_EQ(aldric().account->mainCharacter(), "Brenna");

    showShelf("Hirelings");
    click("buy1511");
    client->find("name");
    client->type("Old Maren");
    click("female");
    client->picture("store-hireling");
    click("buyNow");
    click("buy");
    client->findText("Hireling is yours.");
    client->press(Qt::Key_Return);
    EXPECT_EQ(coins(), before - 140 - 25 - 190);

    aldric().account->record<localworld::TPurse>().tournamentCoins = 100;
    showShelf("Tournament");
    click("buy1601");
    client->find("region");
    const auto storage = client->session().getStoreStorage();
    const QString shelf = storage->getCurrentCategory()->name;
    const auto offers = storage->getOffers();
    auto dearer = offers;
    for (auto& offer : dearer)
        offer.quantities.front().price += 10;
    storage->setOffers(shelf, dearer, 0, velmo::store::EStoreSortOrder::Keep);
    click("acceptTicket");
    EXPECT_FALSE(client->shows("region")) << "he has read another price";
    storage->setOffers(shelf, offers, 0, velmo::store::EStoreSortOrder::Keep);

    click("buy1601");
    client->find("region");
    client->findText("100", client->find("ticketPrice"));
    client->picture("store-tournament-ticket");
    click("acceptTicket");
    client->findText("Ticket, Restricted World is yours.");
    client->press(Qt::Key_Return);

    click("giftCoins");
    client->find("recipient");
    client->type("Tilda");
    client->picture("store-gift");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(client->shows("recipient")) << "Return spends nothing";
    click("amountField");
    client->type("50");
    client->findText("Only in steps of 20.");
    client->picture("store-gift-steps");
    EXPECT_FALSE(client->find("gift")->isEnabled());
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("60");
    click("gift");
    client->findText("Tilda has 60 coins of yours.");
    client->press(Qt::Key_Return);
    EXPECT_EQ(coins(), before - 140 - 25 - 190 - 60);
}

TEST_F(Store, ShowsAnyTextAndPictureAndOffersBlessingsToTheDead)
{
    using namespace velmo::store;
    open();
    // Nobody knows what a server may send.
    const QString markup = "<h1>Free</h1> <img src=\"http://127.0.0.1/\"> %1";
    const QString endless = QString("word").repeated(1250);
    std::vector<TStoreOffer> offers{{.name = "Without any amount", .newness = 100}};
    for (const QString& name : {QString(), markup, endless}) {
        for (const auto kind : {TStoreVisualisation::EKind::Image, TStoreVisualisation::EKind::Object,
                                TStoreVisualisation::EKind::Mount, TStoreVisualisation::EKind::OutfitsOfBothGenders})
            offers.push_back(
                {.name = name,
                 .quantities = std::vector<TStoreOfferQuantity>(30, {.offerId = TOfferID(9000 + offers.size()),
                                                                     .quantity = 4'000'000'000,
                                                                     .price = 4'000'000'000,
                                                                     .disabledReasons = {name, endless, markup}}),
                 .visualisation = {.kind = kind, .imageIdentifier = name, .appearanceType = 65'000},
                 .filterTag = name,
                 .newness = quint32(100 - offers.size()),
                 .products = std::vector<TStoreProduct>(200, {name, {}})});
    }
    const auto storage = client->session().getStoreStorage();
    storage->setFilterTags({markup, endless});
    storage->setOffers("Mounts", offers, 0, EStoreSortOrder::Newness);
    client->find("offers");
    client->waitForFrames();
    client->picture("store-any-text");
    client->click(client->find("offers"));
    client->press(Qt::Key_End);
    client->waitForFrames();
    client->picture("store-endless-text");
    EXPECT_FALSE(client->find("buy9012")->isEnabled()) << "nobody has so many coins";
    EXPECT_LT(client->middleOf(client->find("quantities")).y(), client->middleOf(client->find("history")).y());
    client->press(Qt::Key_Escape);

    localworld::kill(world(), aldric());
    client->findText("can be bought again");
    client->picture("store-after-death");
    client->clickText("Store");
    client->findText("All Blessings");
}

TEST_F(Store, LeavesNothingBehindWhenTheGameEnds)
{
    open();
    showShelf("Looks", "Mounts");
    client->clickText("White Horse");
    click("buy1201");
    client->find("dontAskAgain");
    const int before = coins();
    local.server().goDown();
    ASSERT_TRUE(waitFor([&] { return !client->shows("dontAskAgain") && !client->shows("offers"); }));
    EXPECT_EQ(coins(), before);
}

TEST_F(Store, OpensAtTheNamedOfferAlsoWhenAFilterComesWithIt)
{
    using namespace velmo::store;
    constexpr TOfferID RidingLizard = 1204;
    open();
    showShelf("Looks", "Mounts");
    client->findText("Riding Lizard");
    TStoreStorage& storage = *client->session().getStoreStorage();
    storage.setOffers(QString(storage.getCurrentCategory()->name), storage.filteredOffers(), RidingLizard,
                      EStoreSortOrder::Keep);
    storage.setActiveFilterTag("wild");
    EXPECT_EQ(client->find("offers")->property("count"), 2);
    EXPECT_EQ(client->find("offers")->property("currentIndex"), 1);
}
