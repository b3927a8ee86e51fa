#include "shared/chatmessagemode.h"
#include "shared/thrown.h"

#include <gtest/gtest.h>

using namespace velmo::chat;

TEST(ChatMessageMode, HasALookWhereItIsShown)
{
    const auto modesWith = [](auto lookUp) {
        int count = 0;
        for (int mode = 0; mode <= int(EChatmessageMode::Last); ++mode)
            count += thrownText([&] { lookUp(EChatmessageMode(mode)); }).empty();
        return count;
    };
    EXPECT_EQ(modesWith(chatChannelColorForMessageMode), 44);
    EXPECT_EQ(modesWith(textOverlayColorForMessageMode), 28);
    EXPECT_EQ(modesWith(speechVolumeForMessageMode), 7);

    EXPECT_EQ(chatChannelColorForMessageMode(EChatmessageMode::ChannelHighlight), QColor(240, 180, 0));
    EXPECT_EQ(textOverlayColorForMessageMode(EChatmessageMode::Potion), QColor(255, 102, 0));
    EXPECT_EQ(speechVolumeForMessageMode(EChatmessageMode::Whisper), ESpeechVolume::Whisper);
}

TEST(ChatMessageMode, NamesTheModeThatHasNone)
{
    EXPECT_EQ(thrownText([] { chatChannelColorForMessageMode(EChatmessageMode::Potion); }),
              "No chat channel color selected for EChatmessageMode 52!");
    EXPECT_EQ(thrownText([] { textOverlayColorForMessageMode(EChatmessageMode::ChannelHighlight); }),
              "No text overlay color selected for EChatmessageMode 8!");
    EXPECT_EQ(thrownText([] { speechVolumeForMessageMode(EChatmessageMode(64 + 1)); }),
              "EChatmessageMode 65 has no speech volume!");
    EXPECT_EQ(convertProtobufChatMessageMode(52), EChatmessageMode::Potion);
    EXPECT_EQ(thrownText([] { convertProtobufChatMessageMode(53); }), "EChatmessageMode 53 couldn't be converted");
    EXPECT_EQ(thrownText([] { convertProtobufChatMessageMode(-1); }), "EChatmessageMode -1 couldn't be converted");
}
