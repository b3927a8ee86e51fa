#pragma once

#include "config/icharacterconfigurationbase.h"

#include <map>

namespace velmo::config {

/// How far each action bar is scrolled.
class TActionBarOptions : public ICharacterConfigurationBase {
    Q_OBJECT

public:
    /// Bars count from 1, buttons from 0.
    int getFirstVisibleButton(int bar) const;
    void setFirstVisibleButton(int bar, int button);

    QString configurationKey() const override { return "actionbars"; }
    QJsonObject toJson() const override;
    void fromJson(const QJsonObject& object) override;

private:
    std::map<int, int> firstVisibleButtons;
};

}
