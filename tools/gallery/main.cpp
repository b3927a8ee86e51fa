#include "project/projectfolders.h"
#include "qmlcomponents/textrendering.h"
#include "qmltypes/registerqmltypes.h"
#include "shared/qmlsupport/imageproviders.h"

#include <QApplication>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>
#include <QQmlAbstractUrlInterceptor>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QRegularExpression>
#include <QResource>
#include <QTimer>
#include <QTranslator>

namespace {

constexpr int MillisecondsUntilPicture = 500;

/// A document that is read from a file finds "/images/..." in the resources, as it does inside the client.
class TImagesFromResources : public QQmlAbstractUrlInterceptor {
public:
    QUrl intercept(const QUrl& url, DataType) override
    {
        return url.isLocalFile() && url.path().startsWith("/images/") ? QUrl("qrc:" + url.path()) : url;
    }
};

QByteArray contentOf(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QString argumentEndingIn(const QString& suffix)
{
    return QCoreApplication::arguments().filter(QRegularExpression(QRegularExpression::escape(suffix) + '$')).value(0);
}

/// A document finds the others, which lie in many folders, by the address that it has in the client.
QUrl addressOf(const QString& path)
{
    for (const char* folder : {":/qml/", ":/qmlcomponents/"}) {
        const QString inClient = folder + QFileInfo(path).fileName();
        if (QFile::exists(inClient))
            return "qrc" + inClient;
    }
    return QUrl::fromLocalFile(path);
}

/// An object with the values as properties, and with a function that prints its call for each one that the document
/// calls on a controller.
QObject* createStandIn(QQmlEngine& engine, const QString& document, const QByteArray& json)
{
    QStringList members;
    const QStringList names = QJsonDocument::fromJson(json).object().keys();
    for (const QString& name : names)
        members << QString("property var %1: standInValues.%1").arg(name);
    if (!names.isEmpty())
        members << QString("readonly property var standInValues: (%1)").arg(QString(json));
    for (auto calls = QRegularExpression(R"([cC]ontroller\.(\w+)\()").globalMatch(document); calls.hasNext();)
        members << QString("function %1(...values) { console.info('%1', values) }").arg(calls.next().captured(1));
    members.removeDuplicates();

    QQmlComponent component(&engine);
    component.setData("import QtQml 2.15\nQtObject {\n" + members.join('\n').toUtf8() + "\n}", {});
    QObject* standIn = component.create();
    if (standIn)
        standIn->setParent(&engine);
    return standIn;
}

QVariantMap standInsFor(QQmlEngine& engine, const QString& document)
{
    const QString values = argumentEndingIn(".json");
    const QByteArray json = values.isEmpty() ? QByteArray() : contentOf(values);
    QVariantMap standIns;
    for (const char* name : {"controller", "widgetController"})
        if (document.contains(QRegularExpression(QString(R"(\b%1\b)").arg(name))))
            standIns[name] = QVariant::fromValue(createStandIn(engine, document, json));
    return standIns;
}

}

/// gallery [DOCUMENT.qml [VALUES.json]] [PICTURE.png]: shows the basic controls in all states, or the document.
int main(int argc, char** argv)
{
    velmo::qmlcomponents::prepareTextRendering();
    Q_INIT_RESOURCE(documents);
    QApplication application(argc, argv);
    QResource::registerResource(QCoreApplication::applicationDirPath() + "/graphics_resources.rcc");
    QTranslator translator;
    if (translator.load("client.en", QCoreApplication::applicationDirPath()))
        QCoreApplication::installTranslator(&translator);
    velmo::qmlcomponents::registerQmlTypes();

    TImagesFromResources images;
    QQuickView view;
    view.engine()->setUrlInterceptor(&images);
    velmo::shared::registerImageProviders(*view.engine());

    QString path = argumentEndingIn(".qml");
    QVariantMap properties;
    if (path.isEmpty())
        path = velmo::project::sourcePath("tools/gallery/Gallery.qml");
    else
        properties = standInsFor(*view.engine(), contentOf(path));
    QQmlComponent component(view.engine());
    component.setData(contentOf(path), addressOf(path));
    QObject* const item = component.isReady() ? component.createWithInitialProperties(properties) : nullptr;
    if (!item) {
        qCritical().noquote() << component.errorString();
        return EXIT_FAILURE;
    }
    // Without the component: the view would show nothing if the document has no place for a stand-in.
    view.setContent(addressOf(path), nullptr, item);
    // Many documents get their size from what they stand in.
    if (view.size().isEmpty()) {
        view.setResizeMode(QQuickView::SizeRootObjectToView);
        view.resize(800, 600);
    }
    view.setColor(Qt::black);
    view.show();

    if (const QString picture = argumentEndingIn(".png"); !picture.isEmpty())
        QTimer::singleShot(MillisecondsUntilPicture, &view,
                           [&view, picture] { QCoreApplication::exit(view.grabWindow().save(picture) ? 0 : 1); });
    return application.exec();
}
