#pragma once

#include "gamewindow/barbuttoncontroller.h"
#include "news/newsdata.h"
#include "shared/time/highlighttimer.h"

namespace velmo::news {
class TNewsProtocolMessageHandler;
}

namespace velmo::gamewindow {

/// The button of the compendium. It calls the player for ten minutes when there are news, unless the server has them
/// opened at once; a click leads to them.
class TNewsButtonController : public TBarButtonController {
    Q_OBJECT

public:
    TNewsButtonController();

    bool isHighlighted() const override { return highlight.isHighlighted(); }
    void click() override;
    void connectToGameSession(const std::shared_ptr<game::IGameSession>& session) override;

private:
    void onShowGameNewsMessage(news::ENewsType type, bool notificationOnly);
    void forget();

    shared::THighlightTimer highlight;
    news::ENewsType pendingType = news::ENewsType::Regular;
    std::shared_ptr<news::TNewsProtocolMessageHandler> handler;
};

}
