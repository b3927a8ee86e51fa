#include "qmlcomponents/quickitems.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QTemporaryDir>

using namespace velmo::qmlcomponents;

namespace {

class QuickItems : public testing::Test {
protected:
    QUrl document(const QByteArray& text)
    {
        QFile file(folder.filePath("Document.qml"));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        file.write("import QtQuick 2.15\n" + text);
        return QUrl::fromLocalFile(file.fileName());
    }

    QTemporaryDir folder;
    QQmlEngine engine;
    QObject owner;
};

}

TEST_F(QuickItems, KnowTheirParentWhileTheyComplete)
{
    const QUrl url =
        document("Item { property real seen: -1; Component.onCompleted: seen = parent ? parent.width : 0 }");
    QQuickItem parentItem;
    parentItem.setWidth(70);

    QQuickItem* placed = createQuickItemFromUrl(url, &engine, &parentItem, &owner);
    EXPECT_EQ(placed->parent(), &owner);
    EXPECT_EQ(placed->parentItem(), &parentItem);
    EXPECT_EQ(placed->property("seen"), 70);

    QQuickItem* loose = createQuickItemFromUrl(url, &engine, nullptr, &owner);
    EXPECT_EQ(loose->parent(), &owner);
    EXPECT_EQ(loose->parentItem(), nullptr);
    EXPECT_EQ(loose->property("seen"), 0);
}

TEST_F(QuickItems, HaveTheirControllerForAllTheirLife)
{
    static QStringList warnings;
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& text) { warnings << text; });
    auto controller = std::make_unique<QObject>();
    controller->setObjectName("controller");
    const QPointer<QQuickItem> item = createQuickItemFromUrl(
        document("Item { id: dialog; property QtObject controller; property alias shown: child.shown\n"
                 "Item { id: child; property string shown: dialog.controller.objectName } }"),
        &engine, nullptr, &owner, {{"controller", QVariant::fromValue(controller.get())}});
    EXPECT_EQ(item->property("shown"), "controller");

    deleteQuickItemLater(item);
    controller.reset();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_FALSE(item);
    qInstallMessageHandler(nullptr);
    EXPECT_TRUE(warnings.isEmpty()) << warnings.join('\n').toStdString();
}

TEST_F(QuickItems, AreNotMadeFromFaultyDocuments)
{
    for (const char* text : {"Item {", "Missing {}", "QtObject {}"}) {
        EXPECT_THROW(createQuickItemFromUrl(document(text), &engine, nullptr, &owner), std::runtime_error) << text;
        engine.clearComponentCache();
    }
    EXPECT_TRUE(owner.children().isEmpty());
}

TEST_F(QuickItems, StandInThePlaceholderOfAMouseShield)
{
    QQuickItem window;
    QQuickItem* shield = createMouseShieldItem(&engine, &window, &owner);
    EXPECT_EQ(shield->property("mouseShieldVisible"), false);
    QQuickItem* placeholder = findPlaceholderItem(shield);
    ASSERT_TRUE(placeholder);
    EXPECT_EQ(placeholder->parentItem(), shield);
    EXPECT_EQ(findPlaceholderItem(placeholder), nullptr);
}

TEST_F(QuickItems, CallBackWhenTheyAreIncubated)
{
    QQmlIncubationController controller;
    engine.setIncubationController(&controller);
    QQmlComponent component(&engine, document("Item { Repeater { model: 5; Item {} } }"));
    TQmlIncubatorWithCallbackOnReady incubator;
    component.create(incubator);
    ASSERT_TRUE(incubator.isLoading());

    int calls = 0;
    incubator.callbackOnReady = [&calls] { ++calls; };
    while (incubator.isLoading())
        controller.incubateFor(1000);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(incubator.isReady());
    delete incubator.object();
    engine.setIncubationController(nullptr);
}
