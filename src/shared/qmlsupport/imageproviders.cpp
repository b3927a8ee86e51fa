#include "shared/qmlsupport/imageproviders.h"

#include "shared/qmlsupport/imagestripimageprovider.h"
#include "shared/qmlsupport/imagestrips.h"
#include "shared/qmlsupport/litimageprovider.h"
#include "shared/qmlsupport/optimized1pixelborderimageprovider.h"

#include <QQmlEngine>

namespace velmo::shared {

namespace {

int registeredSpellIcons = 0;

QString toQString(std::string_view text)
{
    return QString::fromLatin1(text.data(), int(text.size()));
}

}

void registerImageProviders(QQmlEngine& engine)
{
    for (const TImageStrip& strip : ImageStrips) {
        const QString file = QLatin1Char(':') + toQString(strip.resource);
        auto* provider = strip.cellWidth > 0 ? new TImagestripImageProvider(file, strip.cellWidth)
                                             : new TImagestripImageProvider(file);
        if (strip.provider == "spell-icons-20x20")
            registeredSpellIcons = provider->cellCount();
        engine.addImageProvider(toQString(strip.provider), provider);
    }
    engine.addImageProvider(QStringLiteral("lit"), new TLitImageProvider);
    engine.addImageProvider(QStringLiteral("optimized1pixelborderimage"), new TOptimized1PixelBorderImageProvider);
}

int spellIconCount()
{
    return registeredSpellIcons;
}

}
