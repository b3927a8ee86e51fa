#pragma once

#include "config/icharacterconfigurationbase.h"
#include "game/iplayerdataprovider.h"

#include <set>

namespace velmo::game {

/// Where a character has its status bar, in which style, and which skills stand on it.
class TStatusbarStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    enum class EPosition { Off, Top, Bottom, Left, Right };
    enum class EStyle { Default, Compact, Large, Parallel };

    QString configurationKey() const override { return "statusBarData"; }
    QJsonObject toJson() const override;
    /// An unknown name of a position or a style stands for the first one. Each value that is read is told of.
    void fromJson(const QJsonObject& object) override;

    EPosition getPosition() const { return position; }
    void setPosition(EPosition newPosition);
    EStyle getStyle() const { return style; }
    void setStyle(EStyle newStyle);
    /// Of the experience, the magic level, the ways of fighting and fishing.
    bool isShown(ESkillType skill) const { return shownSkills.contains(skill); }
    void setShown(ESkillType skill, bool shown);

private:
    EPosition position = EPosition::Off;
    EStyle style = EStyle::Default;
    std::set<ESkillType> shownSkills{ESkillType::Experience};
};

}
