#include "battle/board/UITextFly_R33.h"

#include "engine/core/NotBuilt.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(UITextFly_R33) {}

void UITextFly_R33::Populate(int, GemType, int)
{
    NOT_BUILT();
    DestroySoon(&GetObject());
}
