#include "battle/fight/MaterialTransparencyEffect.h"

#include "core/OptionalFields.h"
#include "engine/render/Renderer.h"
#include "engine/system/Clock.h"

static constexpr const char* kTint = "_TintColor";

DESCRIBE(MaterialTransparencyEffect)
{
    FIELDS(mTargetTransparency, mFallOff)
    OPTIONAL_FIELDS(ChildObj)
}

void MaterialTransparencyEffect::OnFirstFrame()
{
    const Ref<Renderer> own = GetComponent<Renderer>();
    if (!own) return;
    mRenderers = {own};
    for (const Ref<SceneObject>& child : ChildObj)
        if (const Ref<Renderer> renderer = child ? child->GetComponent<Renderer>() : nullptr) mRenderers.Add(renderer);
    for (const Ref<Renderer>& renderer : mRenderers) {
        const Ptr<Material> material = renderer->GetMaterial();
        if (!material) mCurrentTransparency = 1;
        else if (material->HasProperty(kTint)) mCurrentTransparency = material->GetColor(kTint).a;
        else material->SetShader(Shader::Find("ZQX/Desaturate_Z"));
    }
}

void MaterialTransparencyEffect::OnFrame()
{
    if (mRenderers.empty()) return;
    const float step = (1 - mTargetTransparency) * Clock::GameDelta() / mFallOff;
    if (!std::exchange(mTransparencyFlag, false)) mCurrentTransparency = std::min(mCurrentTransparency + step, 1.0f);
    else if (mCurrentTransparency > mTargetTransparency) mCurrentTransparency = std::max(mCurrentTransparency - step, mTargetTransparency);
    else mCurrentTransparency = mTargetTransparency;
    if (std::exchange(lastAlpha, mCurrentTransparency) == mCurrentTransparency) return;
    for (const Ref<Renderer>& renderer : mRenderers)
        if (renderer)
            for (const Ptr<Material>& material : renderer->GetMaterials())
                if (material) material->SetColor(kTint, material->GetColor(kTint).WithAlpha(mCurrentTransparency));
}
