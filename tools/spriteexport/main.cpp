// Draws things of the asset files, to look at them without the client.

#include "appearances/appearanceinstancespritesequence.h"
#include "appearances/appearancesmanager.h"
#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "shared/files/velmofilesystemhelper.h"
#include "sprites/sprite.h"
#include "sprites/spriteresolver.h"
#include "sprites/spritesheetdecompressor.h"

#include <cmath>
#include <iostream>
#include <QCommandLineParser>
#include <QGuiApplication>
#include <QPainter>

using namespace velmo::appearances;
using velmo::assets::TAssetManager;
using velmo::assets::TAssetServices;

namespace {

constexpr quint32 CacheSize = 350;
constexpr int Gap = 2;

const std::map<QString, EAppearanceCategory> Categories = {{"object", EAppearanceCategory::Objects},
                                                           {"outfit", EAppearanceCategory::Outfits},
                                                           {"effect", EAppearanceCategory::Effects},
                                                           {"missile", EAppearanceCategory::Missiles}};

/// Pictures in rows, each row as high as its highest picture.
using TPictureRows = std::vector<std::vector<QImage>>;

void loadAssets(TAssetServices& services)
{
    QEventLoop loading;
    QString reason;
    QObject::connect(services.assetManager.get(), &TAssetManager::assetsComplete, &loading, &QEventLoop::quit);
    QObject::connect(services.assetManager.get(), &TAssetManager::error, &loading, [&](const QString& text) {
        reason = text;
        loading.quit();
    });
    services.assetManager->startLoading();
    loading.exec();
    if (!reason.isEmpty())
        throw std::runtime_error(reason.toStdString());
}

/// All phases of one pattern.
std::vector<QImage> drawPhases(TAssetServices& services, const std::shared_ptr<const TAppearanceTypeSpritesInfo>& group,
                               const TSpritePattern& pattern, const TOutfitConfiguration& outfit)
{
    std::unique_ptr<TAppearanceInstanceSpriteSequence> sequence;
    if (group->layers < 2) {
        sequence = std::make_unique<TAppearanceInstanceSpriteSequence>(group, false);
    } else {
        auto customizable = std::make_unique<TCustomizableOutfitAppearanceInstanceSpriteSequence>(group, false);
        customizable->setOutfitConfiguration(outfit);
        sequence = std::move(customizable);
    }
    sequence->rebuild(pattern, 0);

    std::vector<QImage> pictures;
    for (const auto& info : sequence->getSpriteInfos()) {
        const auto sprite = services.spriteResolver->resolve(*info);
        pictures.push_back(sprite ? sprite->image() : QImage());
    }
    return pictures;
}

/// A row for each pattern of each frame group, a picture for each phase.
TPictureRows drawType(TAssetServices& services, const TAppearanceType& type, const TOutfitConfiguration& outfit)
{
    TPictureRows rows;
    for (const auto group : {EFrameGroup::ObjectInitial, EFrameGroup::OutfitIdle, EFrameGroup::OutfitMoving}) {
        if (!type.hasFrameGroup(group))
            continue;
        const auto& sprites = type.getFrameGroupSpritesInfo(group);
        // The add-ons of an outfit stand below it and are drawn over it.
        const quint32 height = sprites->layers < 2 ? sprites->patternHeight : 1;
        for (quint32 z = 0; z < sprites->patternDepth; ++z) {
            for (quint32 y = 0; y < height; ++y) {
                for (quint32 x = 0; x < sprites->patternWidth; ++x)
                    rows.push_back(drawPhases(services, sprites, {x, y, z}, outfit));
            }
        }
    }
    return rows;
}

/// The first picture of every type; creatures look south.
TPictureRows drawCategory(TAssetServices& services, EAppearanceCategory category, const TOutfitConfiguration& outfit)
{
    std::vector<QImage> pictures;
    services.appearancesManager->forEachAppearanceType([&](const TAppearanceType& type) {
        if (type.category == category) {
            const quint32 x = category == EAppearanceCategory::Outfits ? 2 : 0;
            const auto phases =
                drawPhases(services, type.getFrameGroupSpritesInfo(EFrameGroup::ObjectInitial), {x, 0, 0}, outfit);
            pictures.push_back(phases.empty() ? QImage() : phases.front());
        }
        return true;
    });

    TPictureRows rows;
    const auto columns = std::size_t(std::ceil(std::sqrt(double(pictures.size()))));
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        if (i % columns == 0)
            rows.emplace_back();
        rows.back().push_back(pictures[i]);
    }
    return rows;
}

QImage arrange(const TPictureRows& rows)
{
    QSize cell(32, 32);
    std::size_t columns = 1;
    for (const auto& row : rows) {
        columns = std::max(columns, row.size());
        for (const auto& picture : row)
            cell = cell.expandedTo(picture.size());
    }
    cell += QSize(Gap, Gap);

    QImage sheet(cell.width() * int(columns), cell.height() * int(rows.size()), QImage::Format_ARGB32_Premultiplied);
    sheet.fill(Qt::gray);
    QPainter painter(&sheet);
    for (std::size_t y = 0; y < rows.size(); ++y) {
        for (std::size_t x = 0; x < rows[y].size(); ++x) {
            // As on a field: large things grow up and to the left.
            const QImage& picture = rows[y][x];
            painter.drawImage(int(x + 1) * cell.width() - Gap - picture.width(),
                              int(y + 1) * cell.height() - Gap - picture.height(), picture);
        }
    }
    return sheet;
}

TOutfitConfiguration outfitOf(const QCommandLineParser& options)
{
    const auto colors = options.value("colors").split(',');
    const int addons = options.value("addons").toInt();
    return {quint8(colors.value(0).toInt()),
            quint8(colors.value(1).toInt()),
            quint8(colors.value(2).toInt()),
            quint8(colors.value(3).toInt()),
            (addons & 1) != 0,
            (addons & 2) != 0};
}

QImage draw(const QCommandLineParser& options)
{
    const auto arguments = options.positionalArguments();
    const auto category = Categories.find(arguments.value(1));
    if (arguments.size() < 3 || arguments.size() > 4 || category == Categories.end())
        throw std::runtime_error(options.helpText().toStdString());

    TAssetServices services(std::make_shared<velmo::shared::TVelmoFileSystemHelper>(
                                QDir(arguments.first()), std::make_shared<velmo::shared::TFileSystemHelper>()),
                            std::make_shared<velmo::sprites::TSpritesheetDecompressorSynchronous>(), CacheSize);
    loadAssets(services);
    const auto outfit = outfitOf(options);
    if (arguments.size() == 3)
        return arrange(drawCategory(services, category->second, outfit));
    const auto& type =
        services.appearancesManager->getAppearanceType(category->second, quint16(arguments.at(2).toUInt()));
    return arrange(drawType(services, type, outfit));
}

}

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    QCommandLineParser options;
    options.setApplicationDescription("Draws one thing, a row for each pattern and a picture for each phase, or the "
                                      "first picture of all things of a kind.");
    options.addPositionalArgument("installation", "The folder that holds the folder \"assets\".");
    options.addPositionalArgument("kind", "object, outfit, effect or missile.");
    options.addPositionalArgument("id", "The thing's type.", "[id]");
    options.addPositionalArgument("picture", "The PNG file to write.");
    options.addOption({"colors", "Head, torso, legs and detail of an outfit.", "indices", "78,69,58,76"});
    options.addOption({"addons", "The add-ons of an outfit: 1, 2, or 3 for both.", "number", "0"});
    options.addHelpOption();
    options.process(application);

    try {
        if (!draw(options).save(options.positionalArguments().last(), "PNG"))
            throw std::runtime_error("The picture could not be written.");
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    return 0;
}
