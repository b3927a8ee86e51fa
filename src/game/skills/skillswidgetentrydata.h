#pragma once

#include "game/iplayerdataprovider.h"

#include <QColor>
#include <QObject>

namespace velmo::game {

struct TSkillsWidgetEntryValues;

QString skillsWidgetEntryCaption(ESkillType type);
/// In the skills widget the player can hide these bars one by one.
bool hasProgressBar(ESkillType type);

/// A row in the manner of the skills widget, as QML reads it: "SkillsWidgetEntryData". TSkillsWidgetEntryUpdater fills
/// it. Setters only speak up when something differs.
class TSkillsWidgetEntryData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString caption READ getCaption NOTIFY changed)
    Q_PROPERTY(ESeparatorType separatorType READ getSeparatorType NOTIFY changed)
    Q_PROPERTY(QString valueString READ getValueString NOTIFY changed)
    Q_PROPERTY(QString additionalValueString READ getAdditionalValueString NOTIFY changed)
    Q_PROPERTY(EValueColorType valueStringColor READ getValueStringColor NOTIFY changed)
    Q_PROPERTY(bool progressBarVisible READ isProgressBarVisible NOTIFY changed)
    Q_PROPERTY(QColor progressBarColor READ getProgressBarColor NOTIFY changed)
    Q_PROPERTY(double progressBarValue READ getProgressBarValue NOTIFY changed)
    Q_PROPERTY(QString tooltip READ getTooltip NOTIFY changed)
    Q_PROPERTY(QString tooltipHeading READ getTooltipHeading NOTIFY changed)
    Q_PROPERTY(QString iconSource READ getIconSource NOTIFY changed)
    Q_PROPERTY(QString iconTooltip READ getIconTooltip NOTIFY changed)
    Q_PROPERTY(bool changeHighlight READ hasChangeHighlight NOTIFY changed)
    Q_PROPERTY(bool showButton READ showsButton NOTIFY changed)
    Q_PROPERTY(bool entryVisible READ isEntryVisible NOTIFY changed)

public:
    /// What the row is when it shows no value.
    enum ESeparatorType { NONE, BIGGER_SPACE, SEPARATOR, CAPTION, XP_BOOST_BUTTON };
    Q_ENUM(ESeparatorType)

    /// Whether the value is above or below its usual one, or 0.
    enum EValueColorType { DEFAULT, MODIFIER_POSITIVE, MODIFIER_NEGATIVE, MODIFIER_ZERO };
    Q_ENUM(EValueColorType)

    explicit TSkillsWidgetEntryData(ESkillType type = ESkillType::Experience, ESeparatorType separatorType = NONE)
        : type(type), separatorType(separatorType)
    {
    }

    ESkillType getType() const { return type; }
    ESeparatorType getSeparatorType() const { return separatorType; }
    QString getCaption() const;

    void setValues(const TSkillsWidgetEntryValues& values);
    QString getValueString() const { return valueString; }
    EValueColorType getValueStringColor() const { return valueStringColor; }
    QColor getProgressBarColor() const { return progressBarColor; }
    double getProgressBarValue() const { return progressBarValue; }
    QString getTooltip() const { return tooltip; }
    /// "Sword Fighting 94". Empty for a row without an icon.
    QString getTooltipHeading() const;

    QString getAdditionalValueString() const { return additionalValueString; }
    void setAdditionalValueString(const QString& text) { change(additionalValueString, text); }
    QString getIconSource() const { return iconSource; }
    void setIconSource(const QString& url) { change(iconSource, url); }
    QString getIconTooltip() const { return iconTooltip; }
    void setIconTooltip(const QString& text) { change(iconTooltip, text); }
    /// The rate of the experience gain has just changed. No other row lights up.
    bool hasChangeHighlight() const { return changeHighlight; }
    void setChangeHighlight(bool highlight) { change(changeHighlight, highlight); }
    bool showsButton() const { return showButton; }
    void setShowButton(bool show) { change(showButton, show); }
    bool isEntryVisible() const { return entryVisible; }
    void setEntryVisible(bool visible) { change(entryVisible, visible); }
    bool isProgressBarVisible() const { return progressBarShownByUser && hasProgressBar(type); }
    void setProgressBarShownByUser(bool shown) { change(progressBarShownByUser, shown); }

signals:
    void changed();

private:
    template <typename Value>
    void change(Value& member, const Value& value)
    {
        if (std::exchange(member, value) != value)
            emit changed();
    }

    const ESkillType type;
    const ESeparatorType separatorType;
    QString valueString;
    EValueColorType valueStringColor = DEFAULT;
    QColor progressBarColor;
    double progressBarValue = 0;
    QString tooltip;
    QString additionalValueString;
    QString iconSource;
    QString iconTooltip;
    bool changeHighlight = false;
    bool showButton = false;
    bool entryVisible = true;
    bool progressBarShownByUser = false;
};

/// What a row shows of one of the player's values.
struct TSkillsWidgetEntryValues {
    QString valueString{};
    QString tooltip{};
    TSkillsWidgetEntryData::EValueColorType valueStringColor = TSkillsWidgetEntryData::DEFAULT;
    /// From 0 to 1.
    double progressBarValue = 0;
    QColor progressBarColor{192, 0, 0};
};

}
