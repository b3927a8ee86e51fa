#pragma once

#include "renderer/drawcommands.h"

namespace velmo::minimap {

class TMinimapRenderInfoStorage;

/// Makes the picture of the encyclopedia's world map: the floors in view, what is chosen, and the marks above them.
class TMinimapRendererScenegraphDrawCommandProvider : public renderer::IScenegraphDrawCommandProvider {
public:
    explicit TMinimapRendererScenegraphDrawCommandProvider(TMinimapRenderInfoStorage& infos) : infos(infos) {}

    /// Builds the tree anew.
    void updateSpriteDrawCommands();
    /// The chosen sub-areas pulse, also while the tree stays the same.
    void updatePulse();
    const renderer::TDrawCommandPointer& getDrawCommand() const override { return root; }

    /// The chosen sub-areas are lit.
    bool showZones = false;
    /// Land that the minimap doesn't know lies under a veil.
    bool showExploreOverlay = false;
    /// How much darker each floor is than the one above it, from 0 to 1.
    float levelSeparator = 0;

private:
    using TGroup = renderer::TScenegraphDrawCommandWithChilds;

    void addFloors(TGroup& parent, int floor) const;
    void addExploreOverlay(TGroup& parent) const;
    void addZones(TGroup& parent);
    void addOutline(TGroup& parent) const;
    void addIcons(TGroup& parent, int floor) const;

    TMinimapRenderInfoStorage& infos;
    renderer::TDrawCommandPointer root;
    /// A part of the tree, or null.
    renderer::TOpacityScenegraphDrawCommand* zones = nullptr;
};

}
