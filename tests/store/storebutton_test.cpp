#include "gamewindow/store/storebuttoncontroller.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>

using namespace velmo;
using gamewindow::TStoreButtonController;
using store::TStoreOpenParameters;
using velmo::shared::EStoreTarget;

class StoreButton : public testing::Test {
protected:
    StoreButton()
    {
        QObject::connect(&button, &TStoreButtonController::publishGameAction,
                         [this](const auto& action) { opened = dynamic_cast<const TStoreOpenParameters&>(*action); });
    }

    EStoreTarget targetOfClick()
    {
        button.onOpenStoreButtonClicked();
        return opened.kind;
    }

    TStoreButtonController button;
    TStoreOpenParameters opened;
};

TEST_F(StoreButton, LeadsWhereTheServerPointsUntilTheStoreHasBeenOpened)
{
    button.onStoreDeeplinkChanged(TStoreOpenParameters::atOffer(4711));
    EXPECT_TRUE(button.isHighlighted());
    EXPECT_EQ(targetOfClick(), EStoreTarget::Offer);
    EXPECT_EQ(opened.offerId, 4711u);

    button.onRequestOpenStoreDialog();
    EXPECT_FALSE(button.isHighlighted());
    EXPECT_EQ(targetOfClick(), EStoreTarget::HomePage);
}

TEST_F(StoreButton, GlowsForASaleUntilTheStoreHasBeenOpened)
{
    button.onStoreButtonIndicatorsChanged(true, false);
    button.onStoreDeeplinkChanged(TStoreOpenParameters::atOffer(4711));
    button.onStoreDeeplinkChanged({});
    EXPECT_TRUE(button.isHighlighted());
    EXPECT_EQ(targetOfClick(), EStoreTarget::HomePage);

    button.onRequestOpenStoreDialog();
    EXPECT_FALSE(button.isHighlighted());
    EXPECT_TRUE(button.hasSale());
}
