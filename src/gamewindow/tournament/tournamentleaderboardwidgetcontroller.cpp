#include "gamewindow/tournament/tournamentleaderboardwidgetcontroller.h"

#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/qmlrows.h"
#include "tournament/tournamentprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace tournament;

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

void TTournamentLeaderboardWidgetController::onGameSessionChanged()
{
    if (!gameSession)
        return;
    follow(gameSession->getTournamentLeaderboardWidgetStorage(),
           &TTournamentLeaderboardWidgetStorage::tournamentLeaderboardWidgetUpdated, this,
           &TTournamentLeaderboardWidgetController::onEntriesUpdated);
    if (sidebarOptions) {
        displayRange = sidebarOptions->getTournamentLeaderboardWidgetOptions().displayRange;
        emit displayRangeChanged();
        follow(sidebarOptions, &config::TSidebarOptions::tournamentLeaderboardWidgetOptionsChanged, this,
               &TTournamentLeaderboardWidgetController::onWidgetOptionsChanged);
    }
    subscribe(true);
}

void TTournamentLeaderboardWidgetController::onEntriesUpdated()
{
    auto shown = std::exchange(data, std::make_unique<TTournamentLeaderboardData>(
                                         gameSession->getTournamentLeaderboardWidgetStorage()->getEntries()));
    emit dataChanged();
    // After the rows that read it.
    releaseLater(std::move(shown));
}

void TTournamentLeaderboardWidgetController::onWidgetOptionsChanged()
{
    const auto& options = sidebarOptions->getTournamentLeaderboardWidgetOptions();
    setDisplayRange(options.displayRange);
    applySizeOptions(options);
}

void TTournamentLeaderboardWidgetController::saveWidgetOptions()
{
    if (sidebarOptions)
        sidebarOptions->setTournamentLeaderboardWidgetOptions({sizeOptions(), displayRange});
}

void TTournamentLeaderboardWidgetController::setDisplayRange(int range)
{
    if (range == displayRange)
        return;
    subscribe(false);
    displayRange = range;
    emit displayRangeChanged();
    subscribe(true);
}

void TTournamentLeaderboardWidgetController::subscribe(bool on)
{
    const auto handler = gameSession ? gameSession->getTournamentProtocolMessageHandler() : nullptr;
    if (!handler)
        return;
    if (displayRange == OwnRank)
        handler->subscribeOwnRankUpdates(on);
    else if (displayRange == TopTen)
        handler->subscribeTopTenUpdates(on);
}

QString TTournamentLeaderboardWidgetController::getCaption() const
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

void TTournamentLeaderboardWidgetController::requestConfigurationContextMenu()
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
