#include "client/gameapplication.h"

#include <QDebug>

int main(int argc, char** argv)
{
    Q_INIT_RESOURCE(documents);
    // The interface's small type is made for this hinting. Read with the first font, so it comes before the
    // application.
    qputenv("FREETYPE_PROPERTIES", "truetype:interpreter-version=35");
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
