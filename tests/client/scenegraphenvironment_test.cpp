#include "client/scenegraphenvironment.h"
#include "config/clientoptions.h"
#include "config/installation.h"
#include "config/renderer.h"
#include "config/velmoconfig.h"

#include <gtest/gtest.h>
#include <QSurfaceFormat>

using namespace velmo::client;
using namespace velmo::config;

TEST(SceneGraphEnvironment, ChoosesARendererThatWorks)
{
    struct {
        int option;
        quint32 support;
        EQtRenderer chosen;
    } cases[] = {
        {0, 0x21, EQtRenderer::OpenGL},   {0, 0x4, EQtRenderer::AngleV1}, {0, 0x2, EQtRenderer::AngleV1},
        {0, 0x20, EQtRenderer::Software}, {0, 0, EQtRenderer::Software},  {5, 0, EQtRenderer::AngleCurrent},
        {3, 0x1, EQtRenderer::Software},
    };
    for (const auto& c : cases) {
        setRendererSupport(c.support);
        EXPECT_EQ(chooseRenderer(c.option), int(c.chosen)) << c.option << " with " << c.support;
    }
    EXPECT_EQ(chooseRenderer(77), 77);
    EXPECT_THROW(isRendererAvailable(EQtRenderer(77)), std::invalid_argument);
}

TEST(SceneGraphEnvironment, SetsWhatQtReads)
{
    const TInstallation installation;
    installation.write("conf/config.ini", "[GRAPHICS]\nrenderLoopType=threaded\nqsgAtlasWidth=100\n");
    TVelmoConfig config(installation.files->openConfigIni());
    TClientOptions options;
    options.setBoolOption(EClientOption::VSyncEnabled, false);
    options.setRendererOption(int(EQtRenderer::Software));

    setUpSceneGraph(*installation.files, options, config);
    EXPECT_EQ(chosenRenderer(), int(EQtRenderer::Software));
    EXPECT_EQ(qgetenv("QSG_RENDER_LOOP"), "threaded");
    EXPECT_EQ(qgetenv("QSG_ATLAS_WIDTH"), "512");
    EXPECT_EQ(qgetenv("QSG_ATLAS_HEIGHT"), "2048");
    EXPECT_EQ(qgetenv("QT_OPENGL_BUGLIST"), installation.path("conf/gpublacklist.json").toLocal8Bit());
    EXPECT_EQ(QSurfaceFormat::defaultFormat().swapInterval(), 0);
    EXPECT_FALSE(isRendererAvailable(EQtRenderer::AngleV1)) << "draws with Direct3D";
}
