#pragma once

// All that the header of a handler needs: the names of the messages and of the queue.
#include "velmoprotobuf/protocol/messagetypes.h"

namespace velmo::network {
class TProtocolMessageQueue;
}
