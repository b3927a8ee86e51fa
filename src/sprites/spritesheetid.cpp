#include "sprites/spritesheetid.h"

#include "shared/files/readonlymemoryblob.h"

namespace velmo::sprites {

void registerSpritesheetMetaTypes()
{
    qRegisterMetaType<TSpritesheetID>("TSpritesheetID");
    qRegisterMetaType<TSpritesheetID>("velmo::sprites::TSpritesheetID");
    qRegisterMetaType<TSpritesheetPointer>("TSpritesheetPointer");
    qRegisterMetaType<TCompressedSpritesheetPointer>("TCompressedSpritesheetPointer");
}

}
