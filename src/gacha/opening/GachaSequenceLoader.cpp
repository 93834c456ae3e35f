#include "gacha/opening/GachaSequenceLoader.h"

#include "core/ControllerLoader.h"
#include "engine/scene/Template.h"
#include "gacha/opening/GachaSequenceController.h"

DESCRIBE(GachaSequenceLoader) { SCENE("FrontEndScene"); }

Ref<GachaSequenceController> GachaSequenceLoader::Controller()
{
    if (!_controller)
        _controller = static_cast<GachaSequenceController*>(MakeFromTemplate(GetObject(), prefabPath, ClassOf<GachaSequenceController>()));
    return _controller;
}

void GachaSequenceLoader::Prepare()
{
    if (!_controller) StartRoutine(LoadAhead());
}

Routine GachaSequenceLoader::LoadAhead()
{
    for (const char* path : {"Prefabs/Opening/PackageCard", "Prefabs/Opening/Package", "Prefabs/Opening/Box"}) {
        co_await NextFrame();
        Template::Load(path);
    }
    co_await NextFrame();
    Controller();
}
