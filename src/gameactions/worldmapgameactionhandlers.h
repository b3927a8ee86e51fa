#pragma once

#include "input/gameaction.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::input {
class TGameActionAddGUITutorialMarker;
}

namespace velmo::worldmap {

/// Moves objects onto fields of the map. Moves to any other place are the containers' business.
class TWorldMapGameActionHandler : public QObject {
    Q_OBJECT

public:
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void sendMoveObject(const velmo::protobuf::protocol::GameclientMessageMoveObject& message);
};

}

namespace velmo::effects {

class TEffectStorage;

/// Puts the tutorial's markers on the map and takes them away.
class TEffectGameActionHandler : public QObject {
    Q_OBJECT

public:
    TEffectGameActionHandler(std::shared_ptr<TEffectStorage> effects,
                             std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void addMarker(const input::TGameActionAddGUITutorialMarker& marker);

    const std::shared_ptr<TEffectStorage> effects;
    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
};

}
