#include "config/renderer.h"

#include <QCoreApplication>
#include <stdexcept>

namespace velmo::config {
namespace {

quint32 rendererSupport = 0;
int rendererOfThisRun = 0;

}

void setRendererSupport(quint32 support)
{
    rendererSupport = support;
}

bool isRendererAvailable(EQtRenderer renderer)
{
    switch (renderer) {
    case EQtRenderer::Auto:
    case EQtRenderer::Software:
        return true;
    case EQtRenderer::OpenGL:
        return rendererSupport & DesktopOpenGLSupport;
    case EQtRenderer::OpenGLEmulator:
        return rendererSupport & SoftwareOpenGLSupport;
    case EQtRenderer::AngleV1:
    case EQtRenderer::AngleCurrent:
        return rendererSupport & (AngleDirect3D11Support | AngleDirect3D9Support);
    }
    throw std::invalid_argument("illegal value for EQtRenderer");
}

QString rendererText(EQtRenderer renderer)
{
    switch (renderer) {
    case EQtRenderer::Auto:
        return qtTrId("renderer_auto");
    case EQtRenderer::OpenGL:
        return qtTrId("renderer_opengl");
    case EQtRenderer::OpenGLEmulator:
        return qtTrId("renderer_opengl_emulator");
    case EQtRenderer::Software:
        return qtTrId("renderer_software");
    case EQtRenderer::AngleV1:
        return qtTrId("renderer_anglev1");
    case EQtRenderer::AngleCurrent:
        return qtTrId("renderer_anglev2");
    }
    return qtTrId("dummy_unknown");
}

EQtRenderer automaticRenderer()
{
    for (const EQtRenderer renderer : {EQtRenderer::OpenGL, EQtRenderer::AngleV1}) {
        if (isRendererAvailable(renderer))
            return renderer;
    }
    return EQtRenderer::Software;
}

int chosenRenderer()
{
    return rendererOfThisRun;
}

void setChosenRenderer(int renderer)
{
    rendererOfThisRun = renderer;
}

}
