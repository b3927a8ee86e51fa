#pragma once

#include "game/edittextprotocolmessagehandler.h"
#include "gamewindow/sessiondialog.h"
#include "qmlcomponents/objectlook.h"

#include <optional>

namespace velmo::gamewindow {

/// What the edit-text dialog shows. The dialog's item reads it once, when it is made.
class TEditTextUIData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString editText MEMBER editText CONSTANT)
    Q_PROPERTY(int maximumEditTextLength MEMBER maximumEditTextLength CONSTANT)
    Q_PROPERTY(bool textIsEditable MEMBER textIsEditable CONSTANT)
    Q_PROPERTY(bool showPhishingWarning MEMBER showPhishingWarning CONSTANT)
    Q_PROPERTY(bool showRecentlyTradedWarning MEMBER showRecentlyTradedWarning CONSTANT)
    Q_PROPERTY(QString dialogCaption MEMBER dialogCaption CONSTANT)
    Q_PROPERTY(QString editDescription MEMBER editDescription CONSTANT)
    Q_PROPERTY(bool hasDisplaySprite READ hasDisplaySprite CONSTANT)
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look READ look CONSTANT)

public:
    /// Replaces all of it. A text without an object has no warnings.
    void set(const QString& caption, const QString& text, const QString& description, int maximumLength,
             bool isEditable);

    /// False for a text that stands on no object.
    bool hasDisplaySprite() const { return appearanceInstance != nullptr; }
    qmlcomponents::TObjectLook look() const { return qmlcomponents::TObjectLook(appearanceInstance); }

    QString editText;
    int maximumEditTextLength = 0;
    bool textIsEditable = false;
    std::shared_ptr<appearances::TObjectAppearanceInstance> appearanceInstance;
    bool showPhishingWarning = false;
    bool showRecentlyTradedWarning = false;
    QString dialogCaption;
    QString editDescription;
};

/// Shows longer texts and lets the player edit those that can be edited: books and letters, lists with a name on each
/// line, the guild message. The answer goes to the server.
class TEditTextController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(QObject* modelData READ modelData CONSTANT)

public:
    TEditTextController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);
    ~TEditTextController() override;

    void ensureItemCreated() override;
    QObject* modelData() { return &uiData; }

    Q_INVOKABLE void submitNewText(const QString& NewText);
    Q_INVOKABLE void abortEditing();

public slots:
    void showEditGuildMessageDialog(const QString& Text);
    void showEditTextDialog(velmo::game::TEditIdentifier EditIdentifier, const QString& Text, size_t MaximumTextLength,
                            const std::shared_ptr<velmo::appearances::TObjectAppearanceInstance>& pAppearanceInstance,
                            const QString& TextAuthor, bool RecentlyTraded, const QString& TextDate);
    void showEditListDialog(velmo::game::TEditIdentifier EditIdentifier, const QString& Text,
                            velmo::game::EEditListType EditListType);
    void showReadOnlyText(const QString& DialogCaption, const QString& Text);

private:
    enum class EEditKind { Text, List, GuildMessage };

    /// What the server asked for.
    struct TRequest {
        EEditKind kind = EEditKind::Text;
        game::TEditIdentifier identifier = 0;
        game::EEditListType listType = game::EEditListType::List0;
    };

    void onGameSessionChanged() override;
    void open(const std::optional<TRequest>& newRequest);
    static void send(game::TEditTextProtocolMessageHandler& handler, const TRequest& answered, const QString& text);

    /// None for a text that the client shows by itself.
    std::optional<TRequest> request;
    TEditTextUIData uiData;
};

}
