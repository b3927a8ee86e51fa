#include "appearances/appearanceinstancefactory.h"
#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "shared/files/readonlymemoryblob.h"
#include "shared/files/velmofilesystemhelper.h"
#include "sprites/spritesheetdecompressor.h"
#include "sprites/spritesheetmanager.h"
#include "velmoprotobuf/appearances.pb.h"

#include <benchmark/benchmark.h>
#include <lzma.h>
#include <QBuffer>
#include <QCoreApplication>
#include <QEventLoop>
#include <QFile>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <random>

using namespace velmo::assets;
using namespace velmo::sprites;
using velmo::appearances::EAppearanceCategory;
using velmo::protobuf::appearances::Appearance;

namespace {

constexpr int ObjectTypes = 5000;
constexpr int OutfitTypes = 800;
constexpr int SpritesPerSheet = 144;
constexpr int SheetBytes = SpritesheetSize * SpritesheetSize * 4;

void needApplication()
{
    static int argc = 1;
    static char name[] = "assets_bench";
    static char* argv[] = {name, nullptr};
    static const QCoreApplication application(argc, argv);
}

/// As hard to pack as drawn sprites: areas of one colour with some noise, and gaps.
QImage makeSheet()
{
    std::mt19937 random(1);
    QImage sheet(SpritesheetSize, SpritesheetSize, QImage::Format_ARGB32);
    for (int y = 0; y < sheet.height(); ++y) {
        for (int x = 0; x < sheet.width(); ++x) {
            const bool gap = (x % 32 - 16) * (x % 32 - 16) + (y % 32 - 16) * (y % 32 - 16) > 200;
            const int shade = (x / 4 * 7 + y / 4 * 13) % 200 + int(random() % 4) * 8;
            sheet.setPixel(x, y, gap ? 0 : qRgba(shade, shade / 2, 255 - shade, 255));
        }
    }
    return sheet;
}

/// An installation with many types, and with as many sheets as asked for.
class TLargeInstallation {
public:
    explicit TLargeInstallation(int sheetCount)
    {
        QDir(folder.path()).mkdir("assets");
        const QString firstSheet = path("sheet-0.png");
        makeSheet().save(firstSheet);
        QJsonArray catalog{QJsonObject{{"type", "appearances"}, {"file", "appearances.dat"}}};
        for (int i = 0; i < sheetCount; ++i) {
            const QString name = QStringLiteral("sheet-%1.png").arg(i);
            catalog.append(QJsonObject{{"type", "sprite"},
                                       {"file", name},
                                       {"spritetype", 0},
                                       {"firstspriteid", i * SpritesPerSheet + 1},
                                       {"lastspriteid", (i + 1) * SpritesPerSheet}});
            if (i > 0)
                QFile::link(firstSheet, path(name));
        }
        write("catalog-content.json", QJsonDocument(catalog).toJson());
        write("appearances.dat", makeAppearances(quint32(sheetCount * SpritesPerSheet)));
    }

    std::unique_ptr<TAssetServices> makeServices(quint32 cacheSize) const
    {
        return std::make_unique<TAssetServices>(
            std::make_shared<velmo::shared::TVelmoFileSystemHelper>(
                QDir(folder.path()), std::make_shared<velmo::shared::TFileSystemHelper>()),
            std::make_shared<TSpritesheetDecompressorSynchronous>(), cacheSize);
    }

    QString path(const QString& name) const { return folder.filePath("assets/" + name); }

private:
    void write(const QString& name, const QByteArray& content) const
    {
        QFile file(path(name));
        file.open(QIODevice::WriteOnly);
        file.write(content);
    }

    static QByteArray makeAppearances(quint32 spriteCount)
    {
        velmo::protobuf::appearances::Appearances file;
        quint32 nextSprite = 0;
        const auto addGroup = [&](Appearance& type, quint32 patterns, quint32 layers, quint32 phases) {
            auto& info = *type.add_frame_group()->mutable_sprite_info();
            info.set_pattern_width(patterns);
            info.set_pattern_height(1);
            info.set_pattern_depth(1);
            info.set_layers(layers);
            for (quint32 i = 0; i < patterns * layers * phases; ++i)
                info.add_sprite_id(nextSprite++ % spriteCount + 1);
            for (quint32 i = 0; phases > 1 && i < phases; ++i)
                info.mutable_animation()->add_sprite_phase()->set_duration_min(100);
        };
        for (quint32 id = 1; id <= ObjectTypes; ++id) {
            auto& object = *file.add_object();
            object.set_id(id);
            object.set_name("an object with a name");
            object.mutable_flags()->set_take(true);
            object.mutable_flags()->mutable_market()->set_trade_as_object_id(id);
            object.mutable_flags()->add_npcsaledata()->set_name("Odo");
            addGroup(object, id % 8 ? 1 : 8, 1, id % 10 ? 1 : 4);
        }
        for (quint32 id = 1; id <= OutfitTypes; ++id) {
            auto& outfit = *file.add_outfit();
            outfit.set_id(id);
            addGroup(outfit, 4, 2, 1);
            addGroup(outfit, 4, 2, 8);
            outfit.mutable_frame_group(1)->set_fixed_frame_group(
                velmo::protobuf::appearances::FIXED_FRAME_GROUP_OUTFIT_MOVING);
        }
        auto& effect = *file.add_effect();
        effect.set_id(13);
        addGroup(effect, 1, 1, 8);
        return QByteArray::fromStdString(file.SerializeAsString());
    }

    QTemporaryDir folder;
};

void loadAll(TAssetServices& services)
{
    QEventLoop loop;
    QObject::connect(services.assetManager.get(), &TAssetManager::assetsComplete, &loop, &QEventLoop::quit);
    QObject::connect(services.assetManager.get(), &TAssetManager::error, &loop, [] { std::abort(); });
    services.assetManager->startLoading();
    loop.exec();
}

double residentMegabytes()
{
    QFile file("/proc/self/statm");
    file.open(QIODevice::ReadOnly);
    return file.readAll().split(' ').at(1).toDouble() * 4096 / 1e6;
}

/// A sheet as a file of the assets folder, and the LZMA stream in it.
struct TPackedSheet {
    QByteArray stream;
    int unpackedSize;
    QTemporaryDir folder;

    TPackedSheet()
    {
        QByteArray png;
        QBuffer buffer(&png);
        makeSheet().save(&buffer, "PNG");
        unpackedSize = png.size();
        lzma_options_lzma options;
        lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
        lzma_stream encoder = LZMA_STREAM_INIT;
        require(lzma_alone_encoder(&encoder, &options), LZMA_OK);
        stream = run(encoder, png, 2 * png.size());

        QFile file(path());
        file.open(QIODevice::WriteOnly);
        file.write("p\5" + number(png.size()) + number(stream.size()) + stream);
    }

    QString path() const { return folder.filePath("sheet.png.lzma"); }

    static void require(lzma_ret result, lzma_ret expected)
    {
        if (result != expected)
            throw std::runtime_error("LZMA has failed.");
    }

    /// Runs the whole input through the coder.
    static QByteArray run(lzma_stream& coder, const QByteArray& input, int mostOutput)
    {
        QByteArray output(mostOutput, Qt::Uninitialized);
        coder.next_in = reinterpret_cast<const uint8_t*>(input.constData());
        coder.avail_in = std::size_t(input.size());
        coder.next_out = reinterpret_cast<uint8_t*>(output.data());
        coder.avail_out = std::size_t(output.size());
        require(lzma_code(&coder, LZMA_FINISH), LZMA_STREAM_END);
        output.truncate(int(coder.total_out));
        lzma_end(&coder);
        return output;
    }

private:
    /// Seven bits a byte, the lowest first.
    static QByteArray number(int value)
    {
        QByteArray bytes;
        for (; value >= 0x80; value >>= 7)
            bytes.append(char(value | 0x80));
        return bytes.append(char(value));
    }
};

/// What the file of a sheet costs without us: plain, and packed.
void plainSheetAlone(benchmark::State& state)
{
    const TLargeInstallation installation(1);
    for (auto _ : state) {
        QFile file(installation.path("sheet-0.png"));
        file.open(QIODevice::ReadOnly);
        benchmark::DoNotOptimize(QImage::fromData(file.readAll()));
    }
}
BENCHMARK(plainSheetAlone)->Unit(benchmark::kMillisecond);

void packedSheetAlone(benchmark::State& state)
{
    const TPackedSheet sheet;
    for (auto _ : state) {
        lzma_stream decoder = LZMA_STREAM_INIT;
        TPackedSheet::require(lzma_alone_decoder(&decoder, UINT64_MAX), LZMA_OK);
        benchmark::DoNotOptimize(QImage::fromData(TPackedSheet::run(decoder, sheet.stream, sheet.unpackedSize)));
    }
}
BENCHMARK(packedSheetAlone)->Unit(benchmark::kMillisecond);

void decode(benchmark::State& state, const TCompressedSpritesheetPointer& file)
{
    TSpritesheetDecompressorSynchronous decompressor;
    for (auto _ : state)
        decompressor.decompress("sheet", file);
}

/// Each at most 1.15 times what the file costs alone.
void plainSheet(benchmark::State& state)
{
    const TLargeInstallation installation(1);
    decode(state, std::make_shared<velmo::shared::TReadOnlyMemoryBlob>(installation.path("sheet-0.png")));
}
BENCHMARK(plainSheet)->Unit(benchmark::kMillisecond);

void packedSheet(benchmark::State& state)
{
    const TPackedSheet sheet;
    decode(state, std::make_shared<velmo::shared::TLZMACompressedReadOnlyMemoryBlob>(sheet.path()));
}
BENCHMARK(packedSheet)->Unit(benchmark::kMillisecond);

/// From the start of loading to the first hundred objects, their sheets decoded. At most 300 ms.
void startUp(benchmark::State& state)
{
    needApplication();
    const TLargeInstallation installation(int(state.range(0)));
    for (auto _ : state) {
        const auto services = installation.makeServices(350);
        loadAll(*services);
        for (quint16 id = 1; id <= 100; ++id)
            benchmark::DoNotOptimize(services->appearanceInstanceFactory->createPatternObject(id, {id, id, 7}, 0));
    }
}
BENCHMARK(startUp)->Arg(200)->Arg(2000)->Unit(benchmark::kMillisecond)->UseRealTime();

/// As many objects as a full view of the map has.
void createObjects(benchmark::State& state)
{
    constexpr int Count = 6000;

    needApplication();
    const TLargeInstallation installation(1);
    const auto services = installation.makeServices(1);
    loadAll(*services);
    const auto& factory = *services->appearanceInstanceFactory;
    std::vector<std::shared_ptr<velmo::appearances::TObjectAppearanceInstance>> objects(Count);
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i)
            objects[std::size_t(i)] = factory.createPatternObject(quint16(i % ObjectTypes + 1), {i, i / 64, 7}, 0);
    }
}
BENCHMARK(createObjects)->Unit(benchmark::kMillisecond);

/// The memory that all sheets together leave behind: about that of the cache, however many there are. Each has to run
/// alone, or it uses again what the ones before have freed.
void memoryOfManySheets(benchmark::State& state)
{
    constexpr quint32 CacheSize = 50;

    needApplication();
    const int sheetCount = int(state.range(0));
    const TLargeInstallation installation(sheetCount);
    for (auto _ : state) {
        const auto services = installation.makeServices(CacheSize);
        loadAll(*services);
        const double before = residentMegabytes();
        for (int i = 0; i < sheetCount; ++i)
            services->spritesheetManager->getSpritesheet(QStringLiteral("sheet-%1.png").arg(i));
        state.counters["sheets, MB"] = residentMegabytes() - before;
        state.counters["cache, MB"] = CacheSize * SheetBytes / 1e6;
    }
}
BENCHMARK(memoryOfManySheets)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond)->Iterations(1);

}
