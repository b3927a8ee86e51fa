#include "appearances/outfitappearanceinstance.h"
#include "client/clientcontrollers.h"
#include "creatures/creature.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/outfit/selectoutfitdialogcontroller.h"
#include "input/gameactions.h"
#include "store/storeopenparameters.h"
#include "world/subjects/outfits.h"
#include "world/world.h"

using namespace velmo::input;
using velmo::game::TSelectOutfitDialogData;
using velmo::gamewindow::TCustomiseCharacterModel;
using TController = velmo::gamewindow::TSelectOutfitDialogController;

namespace {

class Outfit : public Play {
protected:
    TController& dialog() const { return *client->controllers().outfitDialog; }

    void askServer()
    {
        client->click(client->pointOf(aldric().position), Qt::RightButton, Qt::ControlModifier);
        client->clickText("Set outfit");
        client->find("outfits");
    }

    void tabTo(const char* objectName) const
    {
        const QQuickItem* const item = client->find(objectName);
        for (int i = 0; i < 30 && !item->hasActiveFocus(); ++i)
            client->press(Qt::Key_Tab);
        ASSERT_TRUE(item->hasActiveFocus()) << objectName;
    }
};

/// With what the local world doesn't offer: unknown looks, hirelings.
class OutfitOffers : public Outfit {
protected:
    OutfitOffers()
    {
        using enum TSelectOutfitDialogData::EAvailability;
        enterWorld();
        for (const localworld::TThing& look : world().scenery.rules.all("look"))
            looks.push_back(quint16(world().scenery.things.find("outfit", look.name).id));
        std::ranges::sort(looks);
        const auto mount = world().scenery.things.find("outfit", world().scenery.rules.all("mount").front().name).id;

        data->outfits = {{UnknownLook, "Ghost", 0, 3, Owned},
                         {looks.at(0), "Noble", 77, 0, SoldInStore},
                         {looks.at(1), "Golden Hero", 0, 0, Unavailable},
                         {looks.at(2), "Citizen", 0, 2, Owned}};
        data->mounts = {{quint16(mount), "Horse"}};
        data->summons = {{looks[0], "Squire"}};
        data->outfitID = looks[2];
        data->addOns = 3;
        data->mountID = quint16(mount);
        data->summonID = looks[0];
        data->dialogTargetID = 4711;
        // The server hears nothing of choices that it has not offered.
        QObject::disconnect(&dialog(), &TController::publishGameAction, nullptr, nullptr);
        QObject::connect(&dialog(), &TController::publishGameAction, &listener,
                         [this](const auto& action) { published.push_back(action); });
    }

    void show(TController::EDialogMode mode)
    {
        data->dialogMode = mode;
        dialog().showDialog(data);
        client->find("outfits");
    }

    QVariantList column(int role) const
    {
        QVariantList values;
        for (int row = 0; row < dialog().getOutfitsModel()->rowCount(); ++row)
            values += dialog().getOutfitsModel()->index(row, 0).data(role);
        return values;
    }

    template <typename TAction>
    const TAction& onlyAction() const
    {
        EXPECT_EQ(published.size(), 1u);
        return dynamic_cast<const TAction&>(*published.at(0));
    }

    static constexpr quint16 UnknownLook = 60000;
    std::vector<quint16> looks;
    std::shared_ptr<TSelectOutfitDialogData> data = std::make_shared<TSelectOutfitDialogData>();
    std::vector<std::shared_ptr<IGameAction>> published;
    QObject listener;
};

}

TEST_F(Outfit, IsChangedByKeyboardAlone)
{
    enterWorld();
    for (const char* kind : {"look", "mount"})
        for (const auto& [look, name] : outfitChoices(world().scenery, kind))
            own(aldric(), look);
    const localworld::TOutfit before = aldric().outfit;
    askServer();
    client->press(Qt::Key_End);
    client->press(Qt::Key_Escape);

    askServer();
    EXPECT_EQ(client->find("outfits")->property("chosenId"), before.look) << "nothing stays of a cancelled choice";
    client->press(Qt::Key_Down);
    const int look = client->find("outfits")->property("chosenId").toInt();
    ASSERT_NE(look, before.look);
    tabTo("mounts");
    client->press(Qt::Key_End);
    const int mount = client->find("mounts")->property("chosenId").toInt();
    tabTo("palette");
    client->press(Qt::Key_Right);
    tabTo("secondAddOn");
    client->press(Qt::Key_Space);
    client->picture("outfit");
    client->press(Qt::Key_Return);

    ASSERT_TRUE(waitFor([&] { return aldric().outfit.look == look; }));
    EXPECT_EQ(aldric().outfit.colours[0], before.colours[0] + 1);
    EXPECT_EQ(aldric().outfit.colours[1], before.colours[1]);
    EXPECT_EQ(aldric().outfit.addons, before.addons ^ 2);
    EXPECT_EQ(aldric().mount.look, mount);
    EXPECT_FALSE(dialog().isShown());

    client->press(Qt::Key_R, Qt::ControlModifier);
    const auto rider = client->session().getPlayerCreature().lock();
    ASSERT_TRUE(waitFor([&] { return rider->isMounted(); }));
    EXPECT_EQ(int(rider->getMountInstance()->getAppearanceType().id), mount);
    client->picture("rider");

    askServer();
    client->click(client->findText("None", client->find("mounts")));
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return !rider->isMounted(); }));
    client->press(Qt::Key_R, Qt::ControlModifier);
    EXPECT_TRUE(client->glimpses("You have no mount."));
}

TEST_F(OutfitOffers, AreSortedAndFilteredAndOnlyOwnedOnesCanBeWorn)
{
    using enum TCustomiseCharacterModel::ERole;
    show(TController::SelectOutfit);
    EXPECT_EQ(column(OutfitName), (QVariantList{"Citizen", "Ghost", "Golden Hero", "Noble"}));
    EXPECT_EQ(column(CanBeColorized), (QVariantList{true, false, true, true}));
    EXPECT_EQ(column(SecondAddOn), (QVariantList{true, false, false, false}));
    client->picture("outfit-offers");

    client->clickText("Noble");
    client->clickText("Only my outfits");
    EXPECT_EQ(column(OutfitName), (QVariantList{"Citizen", "Ghost"}));
    EXPECT_EQ(dialog().getOutfitsModel()->getNumberOfOwnedOutfits(), 2);
    EXPECT_EQ(client->find("outfits")->property("chosenId"), looks[0]);
    EXPECT_FALSE(client->find("ok")->isEnabled());

    client->clickText("Ghost");
    EXPECT_FALSE(client->find("palette")->isEnabled());
    client->clickText("Citizen");
    client->click(client->findText("None", client->find("summons")));
    client->press(Qt::Key_Return);
    const auto& choice = onlyAction<TGameActionSetPlayerOutfit>();
    EXPECT_EQ(choice.outfitId, looks[2]);
    EXPECT_EQ(choice.addOns, 2) << "he doesn't have the first";
    EXPECT_EQ(choice.mountId, data->mountID);
    EXPECT_EQ(choice.summonId, 0);
}

TEST_F(OutfitOffers, AHirelingChangesGender)
{
    using enum TCustomiseCharacterModel::ERole;
    const quint16 female = looks.at(3);
    data->bothGenderOutfits = {{looks[2], female}, {UnknownLook + 1, looks[0]}};
    show(TController::HirelingSelectOutfit);
    EXPECT_EQ(column(OtherGenderOutfitID), (QVariantList{female, UnknownLook, looks[1], UnknownLook + 1}));
    EXPECT_EQ(column(OutfitGender), (QVariantList{0, 2, 2, 2}));
    EXPECT_FALSE(client->shows("mounts"));

    client->clickText("Female");
    client->picture("outfit-hireling");
    client->click(client->find("ok"));
    const auto& choice = onlyAction<TGameActionSetHirelingOutfit>();
    EXPECT_EQ(choice.outfitId, female);
    EXPECT_EQ(choice.hirelingId, 4711u);
}

TEST_F(OutfitOffers, TryingOnChangesNothingButMayLeadToTheStore)
{
    for (const auto mode : {TController::TryOutfit, TController::TryMount, TController::HirelingTryOutfit,
                            TController::CharacterInfoShowSelection}) {
        show(mode);
        client->findText("You are only trying this on. Nothing of it is kept.");
        client->press(Qt::Key_End);
        client->press(Qt::Key_Return);
        EXPECT_FALSE(dialog().isShown()) << mode;
    }
    show(TController::TryOutfit);
    client->press(Qt::Key_End);
    tabTo("offer77");
    client->press(Qt::Key_Space);
    EXPECT_EQ(onlyAction<TGameActionOpenStore>().offerId, 77u);
    EXPECT_FALSE(dialog().isShown());

    show(TController::SelectOutfit);
    dialog().setGameSession(nullptr);
    EXPECT_FALSE(dialog().isShown());
}

TEST_F(OutfitOffers, LeaveTheChoiceAloneWhenTheyComeTwice)
{
    const auto chosen = [this] { return client->find("outfits")->property("chosenId"); };
    show(TController::SelectOutfit);
    client->clickText("Ghost");
    show(TController::SelectOutfit);
    EXPECT_EQ(chosen(), UnknownLook);
    data->outfits.pop_back();
    data->outfitID = looks[0];
    show(TController::SelectOutfit);
    EXPECT_EQ(chosen(), looks[0]);
}
