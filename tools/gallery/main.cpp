#include "project/projectfolders.h"
#include "qmltypes/registerqmltypes.h"
#include "shared/qmlsupport/imageproviders.h"

#include <QApplication>
#include <QQuickView>
#include <QResource>

/// Shows all controls in all states, or the QML document named as argument.
int main(int argc, char** argv)
{
    qputenv("FREETYPE_PROPERTIES", "truetype:interpreter-version=35");
    Q_INIT_RESOURCE(documents);
    QApplication application(argc, argv);
    QResource::registerResource(QCoreApplication::applicationDirPath() + "/graphics_resources.rcc");
    velmo::qmlcomponents::registerQmlTypes();

    QQuickView view;
    velmo::shared::registerImageProviders(*view.engine());
    view.setSource(
        QUrl::fromLocalFile(application.arguments().value(1, velmo::project::sourcePath("tools/gallery/Gallery.qml"))));
    if (view.status() == QQuickView::Error)
        return 1;
    view.show();
    return application.exec();
}
