#include "ui/VFXLooks.h"

#include "engine/animation/Animator.h"
#include "engine/core/DelayedCalls.h"
#include "engine/core/Random.h"
#include "engine/render/Particles.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "ui/UITweenController.h"

// Up to the length and back again.
static float PingPong(double time, float length)
{
    if (length <= 0) return 0;
    const float t = float(std::fmod(time, length * 2.0));
    return t < length ? t : 2 * length - t;
}

// ---- Size

DESCRIBE(VFXRenderQueueSorter) { FIELDS(mTarget, mQueue, mWidgetQueue, mType, ShouldScaleVFX, IsScaled, SetQueManually, pSystems) }

void VFXRenderQueueSorter::OnCreated()
{
    mRenderers = GetComponentsBelow<Renderer>();
    if (const Ref<SceneObject> parent = GetObject().GetParent(); parent && !mTarget) mTarget = parent->GetComponent<Image>();
}
void VFXRenderQueueSorter::OnFirstFrame()
{
    if (!ShouldScaleVFX) return;
    for (const Ref<Particles>& system : pSystems)
        if (system) system->emits = false;
}
void VFXRenderQueueSorter::OnFrame()
{
    const SceneObject* parent = GetObject().ParentInPlace();
    if (!mReady) mReady = parent && parent->IsActive();
}
void VFXRenderQueueSorter::OnPhysics()
{
    if (!ShouldScaleVFX || IsScaled || !mReady) return;
    const float scale = std::abs(GetTransform().GetWorldScale().x);
    for (const Ref<Particles>& system : pSystems) {
        if (!system) continue;
        system->startSpeed *= scale;
        system->startSize = system->startSize * scale;
        system->emits = true;
        system->Play();
    }
    IsScaled = true;
}

DESCRIBE(FX_ParticleScaler) { FIELDS(scaleLegacyParticles, scaleParticleSystems, scaleStartSize, scaleStartSpeed) }

void FX_ParticleScaler::OnCreated()
{
    for (const Ref<Particles>& system : GetComponentsBelow<Particles>()) m_systems.Add({system, system->startSize, system->startSpeed});
}
void FX_ParticleScaler::OnFrame()
{
    const Vector3 scale = GetTransform().GetLocalScale();
    const float larger = std::max(scale.x, scale.y);
    for (const auto& [system, startSize, startSpeed] : m_systems) {
        if (!system) continue;
        if (scaleParticleSystems)
            if (const Ptr<Material> material = system->GetMaterial()) material->SetColor("_Scaling", {scale.x, scale.y, scale.z, 0});
        if (scaleStartSize) {
            system->startSize = startSize * larger;
            system->ResizeParticles(system->startSize);
        }
        if (scaleStartSpeed) system->startSpeed = startSpeed * larger;
    }
}

DESCRIBE(ScaleParticleStartSizeX) { FIELDS(particleSystem, parentRect, diff) }
void ScaleParticleStartSizeX::OnFrame() { particleSystem->SetStartSize(parentRect->GetSize().x + diff); }

DESCRIBE(VFX_GemHighlightArea)
{
    FIELDS(topEdge, bottomEdge, leftEdge, rightEdge, areaCellDist, areaCellParticleEdge, maxParticlesPerLength)
    FIELDS(topParticle, bottomParticle, leftParticle, rightParticle)
}
void VFX_GemHighlightArea::setArea(int w, int h)
{
    const float halfHeight = std::nearbyint(float(h * areaCellDist) * 0.5f), halfWidth = std::nearbyint(float(w * areaCellDist) * 0.5f);
    const struct {
        const Ref<SceneObject>& edge;
        const Ref<Particles>& particles;
        Vector2 place;
        int cells;
    } sides[] = {{topEdge, topParticle, {0, halfHeight}, w}, {bottomEdge, bottomParticle, {0, -halfHeight}, w},
        {leftEdge, leftParticle, {-halfWidth, 0}, h}, {rightEdge, rightParticle, {halfWidth, 0}, h}};
    for (const auto& [edge, particles, place, cells] : sides) {
        Vector3 at = edge->GetTransform().GetLocalPosition();
        (place.x != 0 ? at.x : at.y) = place.x != 0 ? place.x : place.y;
        edge->GetTransform().SetLocalPosition(at);
        particles->shapeRadius = float(cells * areaCellParticleEdge);
        particles->maxParticles = cells * maxParticlesPerLength;
    }
}

// ---- Movement

DESCRIBE(FX_Rotation) { FIELDS(speed) }
void FX_Rotation::OnFrame() { GetTransform().Rotate({0, 0, speed * 6 * Clock::GameDelta()}); }

DESCRIBE(FX_GeoRoation) { FIELDS(speed, rotX, rotY, rotZ) }
void FX_GeoRoation::OnFrame()
{
    const float angle = speed * Clock::GameDelta();
    GetTransform().Rotate(rotX ? Vector3(angle, 0, 0) : Vector3(0, angle, 0));
    if (rotZ) GetTransform().Rotate({0, 0, angle});
}

DESCRIBE(FX_ResetTransform) { FIELDS(resetPosition, resetScale) }
void FX_ResetTransform::OnFirstFrame()
{
    if (resetPosition) GetTransform().SetPosition({});
    if (resetScale) GetTransform().SetLocalScale({1, 1, 1});
}
void FX_ResetTransform::OnFrame() { GetTransform().SetPosition({}); }

// ---- Colours and pictures

DESCRIBE(FX_ColorAnimation) { FIELDS(rend, startColor, endColor) }
void FX_ColorAnimation::OnFrame() { rend->GetMaterial()->SetColor("_TintColor", Lerp(startColor, endColor, PingPong(Clock::Game(), 1))); }

DESCRIBE(VFX_MapParticleEffect) { FIELDS(ColorLerp, startColor, endColor, lerpSpeed, ColorScroll, scrollSpeed, TwinkleSwitch, waitTime) }
void VFX_MapParticleEffect::OnFirstFrame()
{
    rend = GetComponentsBelow<SpriteRenderer>();
    spriteRend = GetComponent<SpriteRenderer>();
    if (!spriteRend) return;
    m_isOn = spriteRend->GetColor().a > 0.6f;
    m_isOff = spriteRend->GetColor().a < 0.4f;
}
void VFX_MapParticleEffect::OnFrame()
{
    for (const Ref<SpriteRenderer>& sprite : rend) {
        if (!sprite) continue;
        if (ColorLerp) sprite->SetColor(Lerp(startColor, endColor, PingPong(Clock::Game(), lerpSpeed) / lerpSpeed));
        if (ColorScroll && sprite->GetMaterial())
            sprite->GetMaterial()->SetTextureOffset("_MainTex", {float(Clock::Game()) * scrollSpeed, 0});
    }
    if (TwinkleSwitch && spriteRend) StartRoutine(Twinkle());
}
// They overlap, and together they blink.
Routine VFX_MapParticleEffect::Twinkle()
{
    if (m_isOn) {
        spriteRend->SetColor(Lerp(endColor, startColor, lerpSpeed));
        co_await Seconds(waitTime);
        m_isOn = false;
        m_isOff = true;
    }
    if (m_isOff) {
        spriteRend->SetColor(Lerp(startColor, endColor, lerpSpeed));
        co_await Seconds(waitTime);
        m_isOff = false;
        m_isOn = true;
    }
}

DESCRIBE(VFX_MeshFadeOut) { FIELDS(FadeStartDelay, FadeSpeed) }
void VFX_MeshFadeOut::OnFrame()
{
    if (m_alpha <= 0) return;
    if (!m_hasBegun)
        for (const Ref<Renderer>& renderer : GetComponentsBelow<Renderer>())
            for (const Ptr<Material>& material : renderer->GetMaterials()) m_materials.Add(material);
    m_hasBegun = true;
    m_timer += Clock::GameDelta();
    if (m_timer < FadeStartDelay) return;
    m_alpha -= Clock::GameDelta() / FadeSpeed;
    for (const Ptr<Material>& material : m_materials)
        if (material && material->HasProperty("_TintColor"))
            material->SetColor("_TintColor", material->GetColor("_TintColor").WithAlpha(m_alpha));
}

DESCRIBE(UVScrollScript) { FIELDS(materialIndex, uvAnimationRate, textureName, uvOffset, renderer) }
void UVScrollScript::OnAfterAnimation()
{
    uvOffset += uvAnimationRate * Clock::GameDelta();
    if (std::abs(uvOffset.x) >= 10 || std::abs(uvOffset.y) >= 10) uvOffset = {};
    if (!renderer) renderer = GetComponent<Renderer>();
    if (!renderer || !renderer->IsComponentEnabled()) return;
    const List<Ptr<Material>>& materials = renderer->GetMaterials();
    if (materialIndex >= 0 && materialIndex < materials.Count() && materials[size_t(materialIndex)])
        materials[size_t(materialIndex)]->SetTextureOffset(textureName, uvOffset);
}

DESCRIBE(FX_RandomTextureSwap) { FIELDS(logo1, logo2, logo3, screenLogo) }
void FX_RandomTextureSwap::OnFirstFrame()
{
    const Ptr<Texture> logos[] = {logo1, logo2, logo3};
    screenLogo->GetComponent<Renderer>()->GetMaterial()->SetTexture("_MainTex", logos[Random::Below(3)]);
}

// ---- What shows when

DESCRIBE(FX_BannerControl)
{
    FIELDS(movieFX)
    OPERATIONS(ShowAnother)
}
void FX_BannerControl::OnFirstFrame()
{
    ShowAnother();
    Invoke(this, "ShowAnother", 1, 1.5f);
}
void FX_BannerControl::ShowAnother()
{
    const size_t shown = size_t(Random::Below(movieFX.Count()));
    for (size_t i = 0; i < movieFX.size(); ++i) movieFX[i]->SetActive(i == shown);
}

DESCRIBE(FX_DelayControl) { FIELDS(loopTimes, fx1, fx2, fx3, delayTime1, delayTime2) }
void FX_DelayControl::OnFirstFrame()
{
    for (const Ref<SceneObject>& effect : {fx1, fx2, fx3}) effect->SetActive(false);
    m_loop = StartRoutine(Alternate());
}
void FX_DelayControl::OnFrame()
{
    if (loopTimes < 1) m_loop.Stop();
}
Routine FX_DelayControl::Alternate()
{
    for (bool second = false;; second = !second) {
        fx1->SetActive(false); // begins again
        fx1->SetActive(true);
        fx2->SetActive(!second);
        fx3->SetActive(second);
        co_await Seconds(second ? delayTime2 : delayTime1);
    }
}

DESCRIBE(VFX_Fuse_Trail) { FIELDS(VFX_Prefab, TrailObjs) }
void VFX_Fuse_Trail::OnFirstFrame()
{
    for (const Ref<SceneObject>& object : TrailObjs) Instantiate(VFX_Prefab, object)->SetActive(true);
}

DESCRIBE(FX_RandomControl)
{
    FIELDS(mMaskImage, MaskComponent, obj1, obj2, maskHideTime, randomMin, randomMax, UseSeparateMaskImage, ForceDisableGlimmer, SlideTween)
}
void FX_RandomControl::OnFirstFrame()
{
    if (!mMaskImage) mMaskImage = GetComponent<Image>();
    if (!MaskComponent) MaskComponent = GetComponent<Mask>();
    if (!obj1) obj1 = FindBelow(GetObject(), "Glimmer");
    if (!obj2) obj2 = FindBelow(GetObject(), "Particle");
    if (const Ref<Animator> animator = SlideTween ? GetComponentBelow<Animator>() : nullptr) animator->SetComponentEnabled(false);
    ForceDisableGlimmer = true;
}
void FX_RandomControl::OnFrame()
{
    if (ForceDisableGlimmer == mGlimmerHidden) return;
    Show(!ForceDisableGlimmer);
    if (!ForceDisableGlimmer) OnFirstFrame();
}
void FX_RandomControl::Show(bool shown)
{
    mGlimmerHidden = !shown;
    for (const Ref<SceneObject>& child : GetObject().Children()) child->SetActive(shown);
    if (MaskComponent) MaskComponent->SetComponentEnabled(shown);
    if (UseSeparateMaskImage && mMaskImage) mMaskImage->SetComponentEnabled(shown);
}
