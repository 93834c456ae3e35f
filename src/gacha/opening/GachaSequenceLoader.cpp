#include "gacha/opening/GachaSequenceLoader.h"

#include "core/ControllerLoader.h"
#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/render/Sprite.h"
#include "engine/scene/NamedValues.h"
#include "engine/scene/Template.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/tiles/SharedSpritesHolder.h"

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

static void ListPictures(const Value& from, List<std::string>& paths)
{
    if (from.IsMap())
        for (const auto& [name, value] : from.Map()) ListPictures(value, paths);
    if (from.IsList())
        for (const Value& value : from.List()) ListPictures(value, paths);
    if (from.IsText() && (from.Text().starts_with("Art/") || from.Text().starts_with("Shapes/"))) paths.Add(from.Text());
}

// The pictures that tiles share take 50 ms in one go, so some are made in each frame, and files are unpacked aside.
static Routine LoadSharedSprites()
{
    std::string text;
    if (!Content::Read("Prefabs/SharedSpriteHolder", ".json", text)) co_return;
    const Value holder = Json::Parse(text);
    NamedValues::Fill(holder, "SharedSpriteHolder.json");
    List<std::string> paths;
    ListPictures(holder, paths);
    List<Ptr<AssetLoad>> loads; // hold them until their owner is there
    for (const std::string& path : paths) {
        loads.Add(Resources::LoadAsync<Sprite>(path));
        if (loads.Count() % 5 == 0) co_await NextFrame();
    }
    for (const Ptr<AssetLoad>& load : loads) co_await load->Loaded();
    SharedSpritesHolder::Instance();
}

Routine GachaSequenceLoader::LoadAhead()
{
    co_await LoadSharedSprites();
    for (const char* path : {"Prefabs/Opening/PackageCard", "Prefabs/Opening/Package", "Prefabs/Opening/Box"}) {
        co_await NextFrame();
        Template::Load(path);
    }
    co_await NextFrame();
    Controller();
}
