#include "app/assets/ZQXTemplate.h"

#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

DESCRIBE(ZQXTemplate)
{
    FIELDS(templateOffset, templateScale, useEulerAngles, templateEulerAngles)
    OPTIONAL_FIELDS(template_)
}

void ZQXTemplate::OnFirstFrame()
{
    if (template_) InstantiateTemplate();
}

// The copy takes over the name, since others find it by that.
void ZQXTemplate::InstantiateTemplate()
{
    std::string name = instance ? instance->GetName() : "";
    DestroyInstance();
    for (const Ref<SceneObject>& child : GetObject().Children()) {
        if (name.empty()) name = child->GetName();
        DestroyNow(child);
    }
    if (!template_) return;

    instance = EngineExtensions::InstantiateAsChild(&GetObject(), template_);
    EngineExtensions::ChangeLayer(*instance, GetObject().GetLayer());
    if (!name.empty()) instance->SetName(name);
    Transform& place = instance->GetTransform();
    place.SetLocalPosition(templateOffset);
    place.SetLocalScale(templateScale);
    if (useEulerAngles) place.SetLocalEulerAngles(templateEulerAngles);
}

void ZQXTemplate::DestroyInstance() { DestroyNow(instance); }
