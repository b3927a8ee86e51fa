#include <QApplication>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickWindow>

int main(int argc, char** argv)
{
    Q_INIT_RESOURCE(documents);
    QApplication application(argc, argv);
    QQmlEngine engine;
    QQmlComponent component(&engine, QUrl(QStringLiteral("qrc:/qml/clientwindow.qml")));
    const std::unique_ptr<QObject> window(component.create());
    if (!window) {
        qCritical() << component.errors();
        return 1;
    }
    return application.exec();
}
