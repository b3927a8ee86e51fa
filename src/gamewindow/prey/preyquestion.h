#pragma once

#include "gamewindow/messagedialogcontroller.h"

namespace velmo::prey {
class TPreyStorage;
}

namespace velmo::gamewindow {

/// Asks the player before something costs him gold or wildcards. There is one question at a time, and each is answered
/// at most once.
class TPreyQuestion : public QObject {
    Q_OBJECT

public:
    TPreyQuestion(QQmlEngine* engine, QQuickItem* placeholder);

    void ask(const QString& caption, const QString& text, std::function<void()> onYes);
    /// Says why it is not possible.
    void refuse(const QString& caption, const QString& text);
    /// A question of the last session must not act in the next.
    void forget();

    /// For an action that is free from time to time. Refused without enough gold.
    void askForGold(bool isFree, qint64 price, qint64 balance, std::function<void()> onYes);
    /// Refused without enough wildcards.
    void askForWildcards(const QString& caption, int price, const prey::TPreyStorage& wildcards,
                         std::function<void()> onYes);

private:
    TMessageDialogController dialog;
    std::function<void()> onYes;
};

}
