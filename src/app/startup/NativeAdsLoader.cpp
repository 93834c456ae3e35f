#include "app/startup/NativeAdsLoader.h"

#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"

DESCRIBE(NativeAdsLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void NativeAdsLoader::OnCreated()
{
    for (const std::string& name : templates) {
        const std::string path = "Prefabs/" + name;
        if (Template::Exists(path)) Instantiate(Template::Load(path), &GetObject()); // a build may leave out what it never shows
    }
}
