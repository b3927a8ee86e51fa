#include "qmlcomponents/textrendering.h"
#include "qmltypes/registerqmltypes.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QResource>

int main(int argc, char** argv)
{
    velmo::qmlcomponents::prepareTextRendering();
    Q_INIT_RESOURCE(documents);
    // As the client does.
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedKingdom));
    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    QResource::registerResource(QCoreApplication::applicationDirPath() + "/graphics_resources.rcc");
    velmo::qmlcomponents::registerQmlTypes();
    return RUN_ALL_TESTS();
}
