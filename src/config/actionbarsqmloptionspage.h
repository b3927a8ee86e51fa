#pragma once

#include <QObject>

namespace velmo::config {

class TClientOptions;

/// How the action bars look, for QML: each action bar holds one, and so does the options dialog.
class TActionBarsQMLOptionsPage : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool showActionBar1 MEMBER showActionBar1 NOTIFY changed)
    Q_PROPERTY(bool showActionBar2 MEMBER showActionBar2 NOTIFY changed)
    Q_PROPERTY(bool showHotkey MEMBER showHotkey NOTIFY changed)
    Q_PROPERTY(bool showAmount MEMBER showAmount NOTIFY changed)
    Q_PROPERTY(bool showSpellParameters MEMBER showSpellParameters NOTIFY changed)
    Q_PROPERTY(bool showCooldown MEMBER showCooldown NOTIFY changed)
    Q_PROPERTY(bool showCooldownNumber MEMBER showCooldownNumber NOTIFY changed)
    Q_PROPERTY(bool allowTooltip MEMBER allowTooltip NOTIFY changed)
    Q_PROPERTY(bool clearActionBar1 MEMBER clearActionBar1 NOTIFY changed)
    Q_PROPERTY(bool clearActionBar2 MEMBER clearActionBar2 NOTIFY changed)

public:
    void load(const TClientOptions& options);
    void untickClearing();

    bool showActionBar1 = true;
    bool showActionBar2 = false;
    bool isLocked = false;
    bool showHotkey = true;
    bool showAmount = true;
    bool showSpellParameters = true;
    bool showCooldown = true;
    bool showCooldownNumber = true;
    bool allowTooltip = true;
    /// Ticked to have all buttons of the bar emptied.
    bool clearActionBar1 = false;
    bool clearActionBar2 = false;

signals:
    void changed();
};

}
