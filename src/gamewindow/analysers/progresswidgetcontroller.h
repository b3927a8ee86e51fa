#pragma once

#include "analysers/progressstorage.h"
#include "gamewindow/analysers/analyserwidgetcontrollerbase.h"

namespace velmo::shared {
class IClockService;
}

namespace velmo::gamewindow {

/// The experience that the character gains, how fast, and when the next level comes.
class TProgressWidgetController : public TAnalyserWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(bool isGaugeVisible READ isGaugeVisible NOTIFY optionsChanged)
    Q_PROPERTY(bool isGraphVisible READ isGraphVisible NOTIFY optionsChanged)
    Q_PROPERTY(double xpGaugeTargetValue READ xpGaugeTargetValue NOTIFY optionsChanged)
    Q_PROPERTY(QString xpGaugeTargetValueString READ xpGaugeTargetValueString NOTIFY optionsChanged)
    Q_PROPERTY(double xpGaugeValue READ xpGaugeValue NOTIFY experienceDataChangedForGauge)
    Q_PROPERTY(QVariantList xpHistory MEMBER history NOTIFY experienceDataChangedForGraph)
    Q_PROPERTY(double xpGraphMaxY MEMBER graphMaximum NOTIFY experienceDataChangedForGraph)
    Q_PROPERTY(QString accumulatedXpString READ accumulatedXpString NOTIFY experienceDataChangedForTexts)
    Q_PROPERTY(QString xpPerHourString READ xpPerHourString NOTIFY experienceDataChangedForTexts)
    Q_PROPERTY(QString experiencePointsNeededForNextLevel READ experiencePointsNeededForNextLevel NOTIFY
                   experienceDataChangedForTexts)
    Q_PROPERTY(double playerLevelProgress READ playerLevelProgress NOTIFY experienceDataChangedForTexts)
    Q_PROPERTY(QString timeToNextLevel READ timeToNextLevel NOTIFY experienceDataChangedForTexts)

public:
    TProgressWidgetController(QQuickItem* gameWindowItem, QQmlEngine* engine);
    ~TProgressWidgetController() override { destroyWidgetItem(); }

    bool isGaugeVisible() const { return isPremium() && storage && storage->desiredExperienceGaugeVisible(); }
    bool isGraphVisible() const { return isPremium() && storage && storage->desiredXPGraphVisible(); }
    // By the hour.
    double xpGaugeTargetValue() const { return storage ? storage->experienceGaugeTargetValue() * 3600 : 0; }
    QString xpGaugeTargetValueString() const;
    double xpGaugeValue() const { return storage ? storage->getExperiencePerHour() : 0; }

    QString accumulatedXpString() const;
    QString xpPerHourString() const;
    QString experiencePointsNeededForNextLevel() const;
    /// From 0 to 1.
    double playerLevelProgress() const;
    /// "-" when it can't be told, or is a hundred hours away or more.
    QString timeToNextLevel() const;

public slots:
    void onShowContextMenu();
    void onShowXPGaugeContextMenu();
    void onShowXPGraphContextMenu();

signals:
    void experienceDataChangedForTexts();
    void experienceDataChangedForGauge();
    void experienceDataChangedForGraph();
    void optionsChanged();

private:
    void onGameSessionChanged() override;
    void onExperienceInProgressStorageChanged();
    void updateXPGraphData();
    qint64 remainingExperienceForNextLevel() const;

    void appendXPGaugeContextMenuEntries();
    void appendXPGraphContextMenuEntries();

    std::shared_ptr<cyclopedia::TProgressStorage> storage;
    QVariantList history = graphPoints({}, cyclopedia::GraphPoints);
    double graphMaximum = 1;
    // The storage tells of each frame. In milliseconds of the session's clock.
    qint64 lastGaugeUpdate = 0;
    qint64 lastGraphUpdate = 0;
};

}
