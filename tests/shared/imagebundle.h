#pragma once

#include <gtest/gtest.h>
#include <map>
#include <QFile>
#include <QImage>
#include <QLibraryInfo>
#include <QProcess>
#include <QResource>
#include <QTemporaryDir>

/// An image bundle as it lies beside the program, with pictures of the test's own.
class TImageBundle {
public:
    explicit TImageBundle(const std::map<QString, QImage>& images)
    {
        QByteArray list = "<RCC><qresource>";
        int number = 0;
        for (const auto& [path, image] : images) {
            const QString file = QString::number(++number) + ".png";
            EXPECT_TRUE(image.save(folder.filePath(file)));
            list += "<file alias=\"" + path.toUtf8() + "\">" + file.toUtf8() + "</file>";
        }
        QFile description(folder.filePath("images.qrc"));
        EXPECT_TRUE(description.open(QIODevice::WriteOnly));
        description.write(list + "</qresource></RCC>");
        description.close();

        const QString compiler = QLibraryInfo::location(QLibraryInfo::BinariesPath) + "/rcc";
        EXPECT_EQ(QProcess::execute(compiler, {"--binary", description.fileName(), "-o", bundle()}), 0);
        EXPECT_TRUE(QResource::registerResource(bundle()));
    }

    ~TImageBundle() { QResource::unregisterResource(bundle()); }

private:
    QString bundle() const { return folder.filePath("images.rcc"); }

    QTemporaryDir folder;
};
