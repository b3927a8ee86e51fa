#pragma once

#include "analysers/averages.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/sidebar/sizedwidgetcontrollerbase.h"

#include <functional>
#include <QVariantList>

namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

/// The base of the hunting analysers' widgets: some of what they offer is for premium accounts, and they build their
/// menus and ask for numbers in the same way. Their figures are in src/analysers/.
class TAnalyserWidgetControllerBase : public TSizedWidgetControllerBase {
    Q_OBJECT

public:
    /// May be empty.
    void setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage);

signals:
    void premiumTimeChanged();

protected:
    TAnalyserWidgetControllerBase(QQuickItem* gameWindowItem, QQmlEngine* engine, const TWidgetSizeRecord& sizeRecord);

    void onGameSessionChanged() override;

    bool isPremium() const;
    void openPremiumStoreOffer();
    void copyToClipboard(const QStringList& lines);

    // The menu: it is begun, filled and shown. What it offers ends with the session.
    void beginMenu();
    void addMenuAction(const QString& text, const std::function<void()>& act);
    void addMenuSwitch(const QString& text, bool checked, const std::function<void(bool)>& change);
    /// Leads to the store instead without premium.
    void addPremiumMenuSwitch(const QString& text, bool checked, const std::function<void(bool)>& change);
    void addMenuSeparator();
    void showMenu();

    enum class ENumbers { Whole, Any };

    /// In a dialog, which begins with the current one as a whole number, and ends with the session. Whole numbers are
    /// never negative.
    void askForNumber(const QString& caption, const QString& description, double current,
                      const std::function<void(double)>& take, ENumbers numbers = ENumbers::Whole);

private:
    template <typename... Arguments>
    std::function<void(Arguments...)> forThisSession(const std::function<void(Arguments...)>& act);

    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    std::unique_ptr<TGenericEnterTextDialogController> numberDialog;
};

/// For a VelmoGraph: the last point is the newest, x counts the minutes until now.
QVariantList graphPoints(const cyclopedia::TGraphValues& values, int minutes);

/// Rounded up; see formatAbbreviatedNumberAlternatives.
QString rateText(double perSecond);

/// With one decimal, as in "12.5".
QString percentText(double fraction);

}
