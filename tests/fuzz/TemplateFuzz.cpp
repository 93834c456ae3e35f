#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "Fuzz.h"

// Templates come with downloaded bundles.
FUZZ
{
    SetLogLevel(Severity::None);
    if (Ref<SceneObject> source = Template::Read(Json::Parse(bytes), "fuzz")) {
        Instantiate(source);
        DestroyNow(source);
    }
    SceneManager::EndAll();
}
