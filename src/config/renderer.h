#pragma once

#include <QString>

namespace velmo::config {

/// What Qt Quick draws with, as in the option rendererIndex.
enum class EQtRenderer { Auto, OpenGL, OpenGLEmulator, Software, AngleV1, AngleCurrent };

// What this machine offers, told by bits.
inline constexpr quint32 DesktopOpenGLSupport = 0x1;
inline constexpr quint32 AngleDirect3D11Support = 0x2;
inline constexpr quint32 AngleDirect3D9Support = 0x4;
inline constexpr quint32 SoftwareOpenGLSupport = 0x20;

/// Set once, before the first window.
void setRendererSupport(quint32 support);
bool isRendererAvailable(EQtRenderer renderer);
QString rendererText(EQtRenderer renderer);

/// What draws where the player leaves the choice to the client. The options also show it in place of a renderer that
/// this machine doesn't offer.
EQtRenderer automaticRenderer();

/// The renderer of this run, which never is Auto. A later change of the option counts from the next start on. It is
/// the option's number, which may be beyond EQtRenderer.
int chosenRenderer();
void setChosenRenderer(int renderer);

/// It knows no shaders, and so no light effects.
inline bool isSoftwareRendererChosen()
{
    return chosenRenderer() == int(EQtRenderer::Software);
}

}
