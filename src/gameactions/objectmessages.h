#pragma once

#include "input/gameactionpayloads.h"
#include "protocol/gameactioncontexthelper.h"

namespace velmo::input {

/// Makes a client message that names an object by its position and its type.
template <typename Message>
Message messageAbout(const payload::TContext& location, const payload::TContext& object)
{
    const protocol::TGameActionContextHelper helper;
    Message message;
    helper.fillObjectPosition(*location, message.mutable_position());
    helper.fillObjectIdentifier(*object, message.mutable_object());
    return message;
}

template <typename Message>
Message messageAbout(const payload::TObject& thing)
{
    return messageAbout<Message>(thing.locationContext, thing.objectContext);
}

}
