#include "qmlcomponents/textrendering.h"
#include "qmltypes/registerqmltypes.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QResource>
#include <QTranslator>

int main(int argc, char** argv)
{
    velmo::qmlcomponents::prepareTextRendering();
    qputenv("QSG_RENDER_LOOP", "basic");
    Q_INIT_RESOURCE(documents);
    // As the client does.
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedKingdom));
    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    const QString folder = QCoreApplication::applicationDirPath();
    QResource::registerResource(folder + "/graphics_resources.rcc");
    QTranslator translator;
    if (!translator.load("client.en", folder) || !QCoreApplication::installTranslator(&translator))
        return EXIT_FAILURE;
    velmo::qmlcomponents::registerQmlTypes();
    return RUN_ALL_TESTS();
}
