#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"

#include "game/premiumtimestorage.h"
#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"
#include "shared/numbers.h"
#include "store/storeopenparameters.h"

#include <cmath>
#include <QVector2D>

namespace velmo::gamewindow {

namespace {

constexpr int MostLetters = 9;
constexpr double LargestNumber = std::numeric_limits<int>::max();

}

TAnalyserWidgetControllerBase::TAnalyserWidgetControllerBase(QQuickItem* gameWindowItem, QQmlEngine* engine,
                                                             const TWidgetSizeRecord& sizeRecord)
    : TSizedWidgetControllerBase(gameWindowItem, engine, sizeRecord)
{
}

void TAnalyserWidgetControllerBase::setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage)
{
    using TStorage = game::TPremiumTimeStorage;
    if (premiumTimeStorage)
        disconnect(premiumTimeStorage.get(), nullptr, this, nullptr);
    premiumTimeStorage = std::move(storage);
    if (premiumTimeStorage)
        connect(premiumTimeStorage.get(), &TStorage::premiumTimeChanged, this,
                &TAnalyserWidgetControllerBase::premiumTimeChanged);
    emit premiumTimeChanged();
}

void TAnalyserWidgetControllerBase::onGameSessionChanged()
{
    if (numberDialog)
        numberDialog->close();
    TSizedWidgetControllerBase::onGameSessionChanged();
}

bool TAnalyserWidgetControllerBase::isPremium() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

void TAnalyserWidgetControllerBase::openPremiumStoreOffer()
{
    emit publishGameAction(
        input::makeGameAction<input::TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
}

void TAnalyserWidgetControllerBase::copyToClipboard(const QStringList& lines)
{
    emit publishGameAction(input::makeGameAction<input::TGameActionCopyTrustedTextToClipboard>(lines.join('\n')));
}

void TAnalyserWidgetControllerBase::beginMenu()
{
    if (const auto menu = TContextMenuController::instance)
        menu->clearEntries();
}

template <typename... Arguments>
std::function<void(Arguments...)>
TAnalyserWidgetControllerBase::forThisSession(const std::function<void(Arguments...)>& act)
{
    return [this, act, session = std::weak_ptr(gameSession)](Arguments... arguments) {
        if (session.lock() == gameSession)
            act(arguments...);
    };
}

void TAnalyserWidgetControllerBase::addMenuAction(const QString& text, const std::function<void()>& act)
{
    if (const auto menu = TContextMenuController::instance)
        connect(menu->addEntry(text), &TContextMenuEntryItem::triggered, this, forThisSession(act));
}

void TAnalyserWidgetControllerBase::addMenuSwitch(const QString& text, bool checked,
                                                  const std::function<void(bool)>& change)
{
    const auto menu = TContextMenuController::instance;
    if (!menu)
        return;
    TContextMenuEntryItem* const entry = menu->addEntry(text);
    entry->checkable = true;
    entry->checked = checked;
    connect(entry, &TContextMenuEntryItem::toggled, this, forThisSession(change));
}

void TAnalyserWidgetControllerBase::addPremiumMenuSwitch(const QString& text, bool checked,
                                                         const std::function<void(bool)>& change)
{
    const auto menu = TContextMenuController::instance;
    if (isPremium() || !menu)
        return addMenuSwitch(text, checked, change);
    TContextMenuEntryItem* const entry = menu->addEntry(text, qtTrId("context_premium_feature"));
    entry->checkable = true;
    connect(entry, &TContextMenuEntryItem::triggered, this, &TAnalyserWidgetControllerBase::openPremiumStoreOffer);
}

void TAnalyserWidgetControllerBase::addMenuSeparator()
{
    if (const auto menu = TContextMenuController::instance)
        menu->addSeparator();
}

void TAnalyserWidgetControllerBase::showMenu()
{
    if (const auto menu = TContextMenuController::instance)
        menu->showAtCursor();
}

void TAnalyserWidgetControllerBase::askForNumber(const QString& caption, const QString& description, double current,
                                                 const std::function<void(double)>& take, ENumbers numbers)
{
    numberDialog = std::make_unique<TGenericEnterTextDialogController>(caption, description, MostLetters, qmlEngine(),
                                                                       getGameWindowQuickItem());
    const bool isWhole = numbers == ENumbers::Whole;
    numberDialog->intOnly = isWhole;
    connect(numberDialog.get(), &TGenericEnterTextDialogController::textEntered, this, [take](const QString& text) {
        bool isNumber = false;
        // "nan" and "inf" are numbers as well.
        if (const double number = text.toDouble(&isNumber); isNumber && std::abs(number) <= LargestNumber)
            take(number);
    });
    // A target that is kept by the second comes back a little too small: 114.99 for 115.
    numberDialog->showDialog(QString::number(isWhole ? qRound64(current) : qint64(current)));
}

QVariantList graphPoints(const cyclopedia::TGraphValues& values, int minutes)
{
    QVariantList points;
    const float step = float(minutes) / cyclopedia::GraphPoints;
    for (int i = 0; i < cyclopedia::GraphPoints; ++i)
        points.append(QVector2D(float(i - cyclopedia::GraphPoints) * step, float(values[i])));
    return points;
}

QString rateText(double perSecond)
{
    return shared::formatAbbreviatedNumberAlternatives(qint64(std::ceil(perSecond)));
}

QString percentText(double fraction)
{
    return QString::number(fraction * 100, 'f', 1);
}

}
