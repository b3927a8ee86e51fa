#include <gtest/gtest.h>
#include <QDirIterator>
#include <QQmlComponent>
#include <QQmlEngine>

/// Types that documents use already and the program doesn't have yet.
static const QStringList TypesToCome = {"SingleObjecAppearanceInstanceRenderer"};

static bool waitsForAType(const QQmlComponent& document)
{
    for (const QQmlError& error : document.errors())
        for (const QString& type : TypesToCome)
            if (error.description() == type + " is not a type")
                return true;
    return false;
}

/// Finds unknown types and properties in documents that no other test opens.
TEST(AllDocuments, FitTheirTypes)
{
    QQmlEngine engine;
    int documents = 0;
    for (const char* folder : {":/qml", ":/qmlcomponents"}) {
        QDirIterator files(folder, {"*.qml"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QQmlComponent document(&engine, QUrl("qrc" + files.next()));
            EXPECT_TRUE(document.isReady() || waitsForAType(document)) << document.errorString().toStdString();
            ++documents;
        }
    }
    EXPECT_GT(documents, 50);
}
