#pragma once

#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"
#include "questlog/questlogstorage.h"

namespace velmo::questlog {

struct TQmlQuestLine {
    Q_GADGET
    Q_PROPERTY(int questLineID MEMBER questLineId)
    Q_PROPERTY(QString questLineName MEMBER name)
    Q_PROPERTY(QString displayText MEMBER displayText)
    Q_PROPERTY(bool isCompleted MEMBER isCompleted)

public:
    int questLineId = 0;
    QString name;
    /// Says so when the quest is done.
    QString displayText;
    bool isCompleted = false;
};

struct TQmlQuestLinePart {
    Q_GADGET
    Q_PROPERTY(int questflagID MEMBER questflagId)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString description MEMBER description)

public:
    int questflagId = 0;
    QString name;
    QString description;
};

}

namespace velmo::gamewindow {

/// The dialog with the character's quests, the steps of one of them, and the choice of what the quest tracker shows.
/// The server is asked for the quests and their steps each time.
class TQuestLogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QVariantList questLines MEMBER questLines NOTIFY questLinesChanged)
    Q_PROPERTY(bool isLoading MEMBER isLoading NOTIFY questLinesChanged)
    Q_PROPERTY(QVariantList selectedQuestLineParts MEMBER parts NOTIFY selectedQuestLinePartsChanged)
    Q_PROPERTY(bool arePartsLoading MEMBER arePartsLoading NOTIFY selectedQuestLinePartsChanged)
    Q_PROPERTY(bool canTrackAdditionalQuestflags READ canTrackAdditionalQuestflags NOTIFY trackingChanged)
    Q_PROPERTY(bool isTracked READ isTracked NOTIFY trackingChanged)

public:
    using TSessionDialog::TSessionDialog;
    ~TQuestLogController() override { destroyItems(); }

    void ensureItemCreated() override;

    bool canTrackAdditionalQuestflags() const { return storage && storage->canTrackAdditionalQuestflags(); }
    /// Of the selected step.
    bool isTracked() const;

    Q_INVOKABLE void questLineDetailsRequest(int questLineId);
    Q_INVOKABLE void selectedQuestflag(int questflagId);
    Q_INVOKABLE void setTrackingOfQuestflag(bool track);
    Q_INVOKABLE void questTrackerButtonPressed();

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void showDialog();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void questLinesChanged();
    void selectedQuestLinePartsChanged();
    void trackingChanged();

private:
    void onGameSessionChanged() override;
    void onQuestLinesChanged();
    void onQuestLinePartsChanged(const questlog::TQuestLineData& questLine);
    /// Tells the server what the character's file remembers.
    void onCharacterConfigurationLoaded();

    std::shared_ptr<questlog::TQuestLogStorage> storage;
    QVariantList questLines;
    /// The server has not yet told them.
    bool isLoading = false;
    /// Of the selected quest.
    QVariantList parts;
    bool arePartsLoading = false;
    int selectedQuestLineId = 0;
    quint16 selectedQuestflagId = 0;
};

}
