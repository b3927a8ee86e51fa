#include <gtest/gtest.h>
#include <QDirIterator>
#include <QQmlComponent>
#include <QQmlEngine>

/// Finds unknown types and properties in documents that no other test opens.
TEST(AllDocuments, FitTheirTypes)
{
    QQmlEngine engine;
    int documents = 0;
    for (const char* folder : {":/qml", ":/qmlcomponents"}) {
        QDirIterator files(folder, {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QQmlComponent document(&engine, QUrl("qrc" + files.next()));
            EXPECT_TRUE(document.isReady()) << document.errorString().toStdString();
            ++documents;
        }
    }
    EXPECT_GT(documents, 50);
}
