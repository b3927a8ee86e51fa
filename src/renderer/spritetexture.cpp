#include "renderer/spritetexture.h"

#include <QSGTexture>
#include <QThread>

namespace velmo::renderer {

TSpriteTexture::TSpriteTexture(QSGTexture* texture, QPoint offset, double scale)
    : texture(texture)
    , textureRect(offset, texture->textureSize())
    , logicalRect(offset / scale, textureRect.size() / scale)
    , sourceRect(texture->normalizedTextureSubRect())
    , sharingKey(texture->comparisonKey())
{
}

TSpriteTexture::~TSpriteTexture()
{
    // At once where possible: when the scene graph ends, a deferred deletion would come after that of the atlas.
    if (texture->thread() == QThread::currentThread())
        delete texture;
    else
        texture->deleteLater();
}

}
