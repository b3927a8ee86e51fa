#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "gamewindow/login/logindata.h"
#include "shared/qmlsupport/simplevectorabstractlistmodel.h"

namespace velmo::config {
class TClientOptions;
}

namespace velmo::gamewindow {

class TDuePaymentModel : public shared::TSimpleVectorAbstractListModel<trade::TDuePaymentInformation> {
public:
    enum ERole { CharacterName = Qt::UserRole + 1, DueAmount, DueDate };

    using TSimpleVectorAbstractListModel::TSimpleVectorAbstractListModel;
    QHash<int, QByteArray> roleNames() const override;
    QVariant dataForEntry(const trade::TDuePaymentInformation& payment, int role) const override;
};

/// After the login it reminds of the characters that were won at an auction and are not paid for yet.
class TCharacterTradeDuePaymentDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* duePayments READ duePayments CONSTANT)

public:
    TCharacterTradeDuePaymentDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                              QQmlEngine* qmlEngine, QQuickItem* parentItem);
    ~TCharacterTradeDuePaymentDialogController() override;

    /// False when nothing is due, or when the player has asked for a day's peace.
    bool showDialogIfDue(const std::vector<trade::TDuePaymentInformation>& payments);
    QAbstractItemModel* duePayments() { return &model; }
    void ensureItemCreated() override;

public slots:
    void onClosePressed(bool doNotRemindAgain);

private:
    const std::shared_ptr<config::TClientOptions> clientOptions;
    TDuePaymentModel model{this};
};

}
