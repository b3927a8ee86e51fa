#include "client/clientoptionssaver.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "eventually.h"
#include "fulldisk.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::config;

TEST(ClientOptionsSaver, TellsOnceThatTheDiskIsFull)
{
    const TInstallation installation;
    const auto options = std::make_shared<TClientOptions>(installation.files);
    options->save();
    const velmo::client::TClientOptionsSaver saver(options);
    const QSignalSpy told(options.get(), &TClientOptions::failedToSaveClientOptions);
    const auto isSaved = [&] { return TClientOptions(installation.files).getBoolOption(QuickLogin); };

    {
        const TFullDisk fullDisk(1000);
        options->setBoolOption(QuickLogin, true);
        EXPECT_TRUE(eventually([&] { return told.count() == 1; }));

        static int warnings = 0;
        const auto previous = qInstallMessageHandler([](auto, const auto&, const auto&) { ++warnings; });
        options->setIntOption(FrameRateLimit, 33);
        EXPECT_TRUE(eventually([] { return warnings > 0; }));
        qInstallMessageHandler(previous);
        EXPECT_EQ(told.count(), 1);
    }
    options->setIntOption(FrameRateLimit, 44);
    EXPECT_TRUE(eventually(isSaved));

    const TFullDisk fullDisk(1000);
    options->setIntOption(FrameRateLimit, 55);
    EXPECT_TRUE(eventually([&] { return told.count() == 2; })) << "another failure";
}
