#include "engine/assets/Resources.h"

#include "engine/assets/Content.h"
#include "engine/core/Post.h"
#include "engine/scene/Template.h"

static const bool templatesKnown = Content::AddKind("TemplateAsset", [](std::string_view path) -> Ptr<Asset> {
    Ref<SceneObject> root = Template::Load(path);
    return root ? New<TemplateAsset>(std::string(path), root) : nullptr;
});

static std::string_view KindOf(std::string_view path)
{
    for (std::string_view extension : {".png", ".jpg", ".svg"})
        if (Content::Exists(path, extension)) return "Texture";
    for (std::string_view extension : {".wav", ".score"})
        if (Content::Exists(path, extension)) return "AudioClip";
    return "TemplateAsset";
}

Ptr<Asset> Resources::Load(std::string_view path, std::string_view className)
{
    return Content::Find(className.empty() ? KindOf(path) : className, path);
}

Ptr<AssetLoad> Resources::LoadAsync(std::string_view path, std::string_view className)
{
    Ptr<AssetLoad> load = New<AssetLoad>(std::string(className.empty() ? KindOf(path) : className), std::string(path), "");
    load->Start();
    return load;
}

Promise<> Resources::FreeUnused()
{
    Promise<> freed;
    Post([freed] {
        Content::ForgetUnused();
        Template::FreeUnused();
        freed.Resolve();
    });
    return freed;
}
