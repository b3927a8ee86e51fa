#include "client/gameapplication.h"
#include "qmlcomponents/textrendering.h"

#include <QDebug>

int main(int argc, char** argv)
{
    Q_INIT_RESOURCE(documents);
    velmo::qmlcomponents::prepareTextRendering();
    try {
        velmo::client::TGameApplication application(argc, argv);
        application.start();
        velmo::client::TGameApplication::exec();
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        qCritical() << error.what();
        return EXIT_FAILURE;
    }
}
