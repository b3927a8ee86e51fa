#include "gamewindow/tournament/tournamentleaderboardwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/qmlrows.h"
#include "tournament/tournamentprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace tournament;
using T = TTournamentLeaderboardWidgetController;

TTournamentLeaderboardWidgetController::TTournamentLeaderboardWidgetController(QQuickItem* gameWindowQuickItem,
                                                                               QQmlEngine* engine)
    : TSidebarWidgetControllerBase(gameWindowQuickItem, engine), data(std::make_unique<TTournamentLeaderboardData>())
{
    createWidgetItem("qrc:/qml/TournamentLeaderboardWidget.qml");
}

TTournamentLeaderboardWidgetController::~TTournamentLeaderboardWidgetController()
{
    subscribe(false);
    destroyWidgetItem();
}

void T::onGameSessionChanged()
{
    if (!gameSession)
        return;
    follow(gameSession->getTournamentLeaderboardWidgetStorage(),
           &TTournamentLeaderboardWidgetStorage::tournamentLeaderboardWidgetUpdated, this, &T::onEntriesUpdated);
    if (sidebarOptions) {
        displayRange = sidebarOptions->getTournamentLeaderboardWidgetOptions().displayRange;
        emit displayRangeChanged();
        follow(sidebarOptions, &config::TSidebarOptions::tournamentLeaderboardWidgetOptionsChanged, this,
               &T::onWidgetOptionsChanged);
    }
    subscribe(true);
}

void T::onEntriesUpdated()
{
    auto shown = std::exchange(data, std::make_unique<TTournamentLeaderboardData>(
                                         gameSession->getTournamentLeaderboardWidgetStorage()->getEntries()));
    emit dataChanged();
    // After the rows that read it.
    releaseLater(std::move(shown));
}

void T::onWidgetOptionsChanged()
{
    const auto& options = sidebarOptions->getTournamentLeaderboardWidgetOptions();
    setDisplayRange(options.displayRange);
    applySizeOptions(options);
}

void T::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setTournamentLeaderboardWidgetOptions({sizeOptions(), displayRange});
}

void T::setDisplayRange(int range)
{
    if (range == displayRange)
        return;
    subscribe(false);
    displayRange = range;
    emit displayRangeChanged();
    subscribe(true);
}

void T::subscribe(bool on)
{
    const auto handler = gameSession ? gameSession->getTournamentProtocolMessageHandler() : nullptr;
    if (!handler)
        return;
    if (displayRange == OwnRank)
        handler->subscribeOwnRankUpdates(on);
    else if (displayRange == TopTen)
        handler->subscribeTopTenUpdates(on);
}

QString T::getCaption() const
{
    switch (displayRange) {
    case OwnRank:
        return qtTrId("tournament_widget_caption_ownrank");
    case TopTen:
        return qtTrId("tournament_widget_caption_top10");
    default:
        return qtTrId("dummy_unknown");
    }
}

void T::requestConfigurationContextMenu()
{
    const auto menu = TContextMenuController::instance;
    if (!menu || !gameSession)
        return;
    menu->clearEntries();
    for (const auto& [range, text] : {std::pair(OwnRank, qtTrId("tournament_widget_own_rank")),
                                      std::pair(TopTen, qtTrId("tournament_widget_top10"))}) {
        TContextMenuEntryItem* const entry = menu->addEntry(text);
        entry->checkable = true;
        entry->checked = range == displayRange;
        connect(entry, &TContextMenuEntryItem::triggered, this, [this, range = range] {
            setDisplayRange(range);
            saveWidgetOptions();
        });
    }
    menu->showAtCursor();
}

}
