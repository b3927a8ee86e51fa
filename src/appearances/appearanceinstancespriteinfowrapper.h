#pragma once

#include <memory>
#include <QMetaType>

namespace velmo::appearances {

class IAppearanceInstanceSpriteInfo;

/// Carries a picture through QML to an AppearanceInstanceSpriteViewer, as a shared pointer in a QVariant.
struct TAppearanceInstanceSpriteInfoWrapper {
    std::shared_ptr<const IAppearanceInstanceSpriteInfo> spriteInfo;
};

}

Q_DECLARE_METATYPE(std::shared_ptr<velmo::appearances::TAppearanceInstanceSpriteInfoWrapper>)
