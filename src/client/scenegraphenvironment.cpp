#include "client/scenegraphenvironment.h"

#include "config/clientoptions.h"
#include "config/renderer.h"
#include "config/velmoconfig.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QCoreApplication>
#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QQuickWindow>

using namespace velmo::config;

namespace velmo::client {
namespace {

/// The platform has no list of renderers, but a working context tells. Direct3D is nowhere but on Windows.
quint32 findRendererSupport()
{
    QOpenGLContext context;
    QOffscreenSurface surface;
    surface.create();
    const bool isUsable = context.create() && context.makeCurrent(&surface) && context.format().majorVersion() >= 2;
    return isUsable ? DesktopOpenGLSupport : 0;
}

void applyRenderer(int renderer)
{
    switch (EQtRenderer(renderer)) {
    case EQtRenderer::OpenGL:
        QQuickWindow::setSceneGraphBackend(QSGRendererInterface::OpenGL);
        break;
    case EQtRenderer::OpenGLEmulator:
        QCoreApplication::setAttribute(Qt::AA_UseSoftwareOpenGL);
        break;
    case EQtRenderer::Software:
        QQuickWindow::setSceneGraphBackend(QSGRendererInterface::Software);
        break;
    case EQtRenderer::AngleV1:
        qputenv("QT_D3DCOMPILER_DLL", "d3dcompiler_43.dll");
        [[fallthrough]];
    case EQtRenderer::AngleCurrent:
        QCoreApplication::setAttribute(Qt::AA_UseOpenGLES);
        break;
    case EQtRenderer::Auto:
        break;
    }
}

}

int chooseRenderer(int rendererOption)
{
    return rendererOption == int(EQtRenderer::Auto) ? int(automaticRenderer()) : rendererOption;
}

void setUpSceneGraph(const shared::TVelmoFileSystemHelper& fileSystemHelper, const TClientOptions& options,
                     TVelmoConfig& config)
{
    qputenv("QT_OPENGL_BUGLIST", fileSystemHelper.configFilePath(shared::GpuBlacklistFileName).toLocal8Bit());

    setRendererSupport(findRendererSupport());
    setChosenRenderer(chooseRenderer(options.rendererOption()));
    applyRenderer(chosenRenderer());

    qputenv("QSG_RENDER_LOOP", config.getText("GRAPHICS", "renderLoopType", "basic").toLocal8Bit());
    for (const auto& [variable, key] :
         {std::pair{"QSG_ATLAS_HEIGHT", "qsgAtlasHeight"}, {"QSG_ATLAS_WIDTH", "qsgAtlasWidth"}})
        qputenv(variable, QByteArray::number(config.getUIntAtLeast("GRAPHICS", key, 2048, 512)));
    // The interface is laid out at 96 dots per inch, whatever the screen reports.
    QCoreApplication::setAttribute(Qt::AA_Use96Dpi);

    QSurfaceFormat format = QSurfaceFormat::defaultFormat();
    format.setSwapInterval(options.getBoolOption(EClientOption::VSyncEnabled) ? 1 : 0);
    QSurfaceFormat::setDefaultFormat(format);
}

}
