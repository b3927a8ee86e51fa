#include "config/installation.h"
#include "config/velmoconfig.h"

#include <gtest/gtest.h>
#include <QSettings>

using velmo::config::TVelmoConfig;

TEST(VelmoConfig, TakesTheCompiledTemplateForAMissingFile)
{
    const TInstallation installation;
    TVelmoConfig config(installation.files->openConfigIni());

    EXPECT_EQ(config.getUrl("loginWebService").scheme(), "https");
    EXPECT_EQ(config.getClientWebServiceUrl(), config.getUrl("clientWebService"));
    EXPECT_EQ(config.getUrl("nowhere", QUrl("https://there/")), QUrl("https://there/"));
    EXPECT_EQ(config.getUIntAtLeast("GRAPHICS", "qsgAtlasWidth", 2048, 512), 4096u);
    EXPECT_EQ(config.getUIntAtLeast("GRAPHICS", "spritesheetCacheSize", 700, 2), 700u);
    EXPECT_EQ(config.getMillisecondsForAmbientLightChange(), 10200);
    EXPECT_EQ(config.getFpsHistorySampleRate(), 30000);
    EXPECT_EQ(config.getMovementConfiguration().minPercentageOfCurrentMovementBeforeSendNext, 1.0);
    EXPECT_EQ(QByteArray::fromHex(config.getGameserverPublicKey().toLatin1()).size(), 128);

    EXPECT_EQ(config.getUIntAtLeast("GRAPHICS", "qsgAtlasWidth", 2048, 9000), 9000u) << "corrected in memory only";
}

TEST(VelmoConfig, WritesCorrectedValuesBack)
{
    const TInstallation installation;
    installation.write("conf/config.ini",
                       "[GRAPHICS]\nqsgAtlasWidth=100\nqsgAtlasHeight=many\nmaximumNumberOfEffects=5000\n"
                       "missileFlyDelayMsec=soon\n[CHAT]\nmaxChatBacklogLength=-1\n");
    {
        TVelmoConfig config(installation.files->openConfigIni());
        EXPECT_EQ(config.getUIntAtLeast("GRAPHICS", "qsgAtlasWidth", 2048, 512), 512u);
        EXPECT_EQ(config.getUIntAtLeast("GRAPHICS", "qsgAtlasHeight", 2048, 512), 512u);
        EXPECT_EQ(config.getMaximumNumberOfEffects(), 800u);
        EXPECT_EQ(config.getMaxChatBacklogLength(), 5u);
        EXPECT_EQ(config.getMissileFlyDelay(), 0) << "not a number";
        EXPECT_EQ(config.getTemporaryMarkDisplayDuration(), 1000) << "missing";
    }
    const QByteArray file = installation.read("conf/config.ini");
    for (const char* line :
         {"qsgAtlasWidth=512", "qsgAtlasHeight=512", "maximumNumberOfEffects=800", "maxChatBacklogLength=5"})
        EXPECT_TRUE(file.contains(line)) << line;
}

TEST(VelmoConfig, LeavesPlainHttpToServicesOnThisComputer)
{
    const std::pair<const char*, const char*> cases[] = {
        {"http://login.example/a", "https://login.example/a"},
        {"HTTP://10.0.0.1/", "https://10.0.0.1/"},
        {"http://127.0.0.1.example/", "https://127.0.0.1.example/"},
        {"http://127.0.0.1:80/a", "http://127.0.0.1:80/a"},
        {"http://localhost:80/", "http://localhost:80/"},
        {"http://[::1]/", "http://[::1]/"},
    };
    const TInstallation installation;
    const TVelmoConfig config(installation.files->openConfigIni());
    for (const auto& [url, expected] : cases)
        EXPECT_EQ(config.getUrl("nowhere", QUrl(url)), QUrl(expected));
}

TEST(VelmoConfig, SeesChangesOfTheFileAfterReload)
{
    const TInstallation installation;
    installation.write("conf/config.ini", "[DEBUG]\nsimulatedGameserverLag=1\n");
    TVelmoConfig config(installation.files->openConfigIni());
    EXPECT_EQ(config.getSimulatedGameserverLag(), 1u);

    installation.write("conf/config.ini", "[DEBUG]\nsimulatedGameserverLag=250\n");
    config.reload();
    EXPECT_EQ(config.getSimulatedGameserverLag(), 250u);
}
