#include "gacha/opening/GachaSequenceLoader.h"

#include "core/ControllerLoader.h"
#include "gacha/opening/GachaSequenceController.h"

DESCRIBE(GachaSequenceLoader) { SCENE("FrontEndScene"); }

Ref<GachaSequenceController> GachaSequenceLoader::Controller()
{
    if (!_controller)
        _controller = static_cast<GachaSequenceController*>(MakeFromTemplate(GetObject(), prefabPath, ClassOf<GachaSequenceController>()));
    return _controller;
}
