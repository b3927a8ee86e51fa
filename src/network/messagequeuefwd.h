#pragma once

// What the header of a message handler needs of the queue: its name and those of the messages.
#include "velmoprotobuf/protocol/messagetypes.h"

namespace velmo::network {
class TProtocolMessageQueue;
}
