#include "client/gameapplication.h"
#include "qmlcomponents/textrendering.h"

int main(int argc, char** argv)
{
    Q_INIT_RESOURCE(documents);
    velmo::qmlcomponents::prepareTextRendering();
    return velmo::client::TGameApplication::run(argc, argv);
}
