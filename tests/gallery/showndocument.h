#pragma once

#include "shared/qmlsupport/imageproviders.h"
#include "waituntilread.h"

#include <gtest/gtest.h>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QStyleHints>
#include <QtTest>

using TNames = std::vector<std::string>;

/// While it lives, a second click or key comes soon after the first, however busy the computer is.
class TLongDoubleClick {
public:
    TLongDoubleClick()
    {
        hints.setMouseDoubleClickInterval(Interval);
        // An earlier click is no first half.
        QTest::lastMouseTimestamp += Interval;
    }
    ~TLongDoubleClick() { hints.setMouseDoubleClickInterval(usualInterval); }

private:
    static constexpr int Interval = 60'000;

    QStyleHints& hints = *QGuiApplication::styleHints();
    const int usualInterval = hints.mouseDoubleClickInterval();
};

/// A document in a window of its own that has the keyboard. Its items are found by object name.
class TShownDocument {
public:
    explicit TShownDocument(const QUrl& document) { show(document); }

    /// Takes the content of the document, without imports.
    explicit TShownDocument(const QByteArray& content)
    {
        QTemporaryFile file(QDir::tempPath() + "/XXXXXX.qml");
        EXPECT_TRUE(file.open());
        file.write("import QtQuick 2.15\nimport QtQuick.Layouts 1.15\nimport com.morvane.qmlcomponents 1.0\n"
                   "import \"qrc:/qmlcomponents\"\n" +
                   content);
        file.close();
        show(QUrl::fromLocalFile(file.fileName()));
    }

    QQuickItem* root() const { return view.rootObject(); }

    QQuickItem* find(const char* name) const
    {
        QQuickItem* found = findIn(root(), name);
        EXPECT_TRUE(found) << name;
        return found;
    }

    /// The item that draws exactly this text; null when none is seen.
    QQuickItem* findText(const QString& text, QQuickItem* inside = nullptr) const
    {
        QQuickItem* item = inside ? inside : view.contentItem();
        if (!item->isVisible())
            return nullptr;
        if (item->flags().testFlag(QQuickItem::ItemHasContents) && item->property("text") == text)
            return item;
        for (QQuickItem* child : item->childItems())
            if (QQuickItem* found = findText(text, child))
                return found;
        return nullptr;
    }

    QVariant value(const char* name, const char* property) const { return find(name)->property(property); }

    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = Qt::NoModifier)
    {
        EXPECT_TRUE(waitUntilRead(view, key));
        QTest::keyClick(&view, key, modifiers);
    }
    void type(const char* text)
    {
        for (; *text; ++text)
            QTest::keyClick(&view, *text);
    }

    /// Sets the interval of the document's timers. With a long one nothing begins by itself between two keys, however
    /// busy the computer is.
    void setTimers(int milliseconds) const
    {
        for (QObject* object : root()->findChildren<QObject*>())
            if (object->inherits("QQmlTimer"))
                object->setProperty("interval", milliseconds);
    }

    /// The object name of the item with the keyboard, or of the nearest item around it that has one.
    std::string focus() const
    {
        for (QQuickItem* item = view.activeFocusItem(); item; item = item->parentItem())
            if (!item->objectName().isEmpty())
                return item->objectName().toStdString();
        return {};
    }

    /// What the document has put into its list "log".
    TNames log() const
    {
        TNames entries;
        for (const QVariant& entry : root()->property("log").toList())
            entries.push_back(entry.toString().toStdString());
        return entries;
    }

    QQuickView view;

private:
    /// What a view makes is no child in the sense of QObject.
    static QQuickItem* findIn(QQuickItem* item, const QString& name)
    {
        if (item->objectName() == name)
            return item;
        for (QQuickItem* child : item->childItems())
            if (QQuickItem* found = findIn(child, name))
                return found;
        return nullptr;
    }

    void show(const QUrl& document)
    {
        // On a busy computer it may take long until the button goes up. A test that holds it shortens this for itself.
        QGuiApplication::styleHints()->setMousePressAndHoldInterval(60'000);
        velmo::shared::registerImageProviders(*view.engine());
        // Before anything of the document watches the window, as in the client.
        velmo::qmlcomponents::TRepeatedKeyFilter::of(view);
        view.setSource(document);
        for (const QQmlError& error : view.errors())
            ADD_FAILURE() << error.toString().toStdString();
        view.show();
        view.requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&view, 60'000));
    }
};
