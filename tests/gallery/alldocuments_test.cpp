#include <gtest/gtest.h>
#include <QDirIterator>
#include <QFile>
#include <QQmlComponent>
#include <QQmlEngine>

/// Finds unknown types and properties in documents that no other test opens. It compiles their sources anew, as the
/// client does after an upgrade of Qt.
TEST(AllDocuments, FitTheirTypes)
{
    QQmlEngine engine;
    int documents = 0;
    for (const char* folder : {":/qml", ":/qmlcomponents"}) {
        QDirIterator files(folder, {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            QFile source(files.next());
            ASSERT_TRUE(source.open(QIODevice::ReadOnly));
            QQmlComponent document(&engine);
            document.setData(source.readAll(), "qrc" + source.fileName());
            EXPECT_TRUE(document.isReady()) << document.errorString().toStdString();
            ++documents;
        }
    }
    EXPECT_GT(documents, 50);
}
