#pragma once

#include "input/gameaction.h"

#include <QObject>

namespace velmo::store {

class TStoreProtocolMessageHandler;

/// Opens the store where a button, a menu entry or a dialog wants it, and asks for the details of coin transactions.
class TStoreGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TStoreGameActionHandler(std::shared_ptr<TStoreProtocolMessageHandler> messageHandler)
        : messageHandler(std::move(messageHandler))
    {
    }

    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    const std::shared_ptr<TStoreProtocolMessageHandler> messageHandler;
};

}
