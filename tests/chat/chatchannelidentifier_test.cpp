#include "chat/chatchannelidentifier.h"

#include <gtest/gtest.h>

using namespace velmo::chat;

TEST(ChatChannelIdentifier, IsEqualForTheSameChannel)
{
    const auto numbered = [](quint16 id, const char* name) {
        return std::make_shared<TChannelIDChatChannelIdentifier>(id, name);
    };
    const auto messageTo = [](const char* name) { return std::make_shared<TMessageToChatChannelIdentifier>(name); };
    const QByteArray helpName = makeHelpChannelIdentifier()->displayName().toUtf8();

    const struct {
        TChatChannelIdentifierPointer a, b;
        bool equal;
    } cases[] = {
        {makeLocalChatChannelIdentifier(), makeLocalChatChannelIdentifier(), true},
        {makeLocalChatChannelIdentifier(), makeServerLogChannelIdentifier(), false},
        {messageTo("Ann"), messageTo("Ann"), true},
        {messageTo("Ann"), messageTo("ann"), false},
        {messageTo("Ann"), std::make_shared<TOwnPrivateChannelToOpenIdentifier>("Ann"), false},
        {numbered(5, "Trade"), numbered(5, "Trade"), true},
        {numbered(5, "Trade"), numbered(5, "Advertising"), false},
        {numbered(5, "Trade"), numbered(6, "Trade"), false},
        {numbered(7, helpName), makeHelpChannelIdentifier(), true},
        {numbered(7, "Other"), makeHelpChannelIdentifier(), false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(*c.a == *c.b, c.equal) << c.a->displayName().toStdString();
        EXPECT_EQ(*c.b == *c.a, c.equal) << c.b->displayName().toStdString();
    }
}
