#include "game/igamesession.h"

#include "shared/time/clockservice.h"

namespace velmo::game {

qint64 IGameSession::getCurrentTime() const
{
    return getClockService()->nowMilliseconds();
}

#define VELMO_GETTER(module, Name, member)                                                                             \
    std::shared_ptr<module::T##Name> IGameSession::get##Name() const                                                   \
    {                                                                                                                  \
        return nullptr;                                                                                                \
    }
VELMO_SESSION_OBJECTS(VELMO_GETTER)
#undef VELMO_GETTER

}
