#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Mask;
class Material;
class Particles;
class RectTransform;
class Renderer;
class SpriteRenderer;
class Texture;
class UITweenController;

// Small scripts on effects that move, scale and colour them.

// ---- Size

// Once shown, the effect plays in the size that the canvas gives it.
class VFXRenderQueueSorter : public Component {
    COMPONENT(VFXRenderQueueSorter, Component)
public:
    ENUM_IN_CLASS(RenderSortingType, FRONT = 0, BACK)

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysics() override;

    Ref<Image> mTarget;
    int mQueue = 0, mWidgetQueue = 0; // the order on the canvas decides; templates still name these
    RenderSortingType mType = RenderSortingType::FRONT;
    bool ShouldScaleVFX = false, IsScaled = false, SetQueManually = false;
    List<Ref<Renderer>> mRenderers;
    List<Ref<Particles>> pSystems;

private:
    bool mReady = false;
};

// Particles follow the scale of their object at all times.
class FX_ParticleScaler : public Component {
    COMPONENT(FX_ParticleScaler, Component)
public:
    void OnCreated() override;
    void OnFrame() override;

    bool scaleLegacyParticles = true, scaleParticleSystems = true, scaleStartSize = true, scaleStartSpeed = true;

private:
    struct System {
        Ref<Particles> particles;
        Vector3 startSize;
        float startSpeed;
    };
    List<System> m_systems;
};

class ScaleParticleStartSizeX : public Component {
    COMPONENT(ScaleParticleStartSizeX, Component)
public:
    void OnFrame() override;

    Ref<Particles> particleSystem;
    Ref<RectTransform> parentRect;
    float diff = 0;
};

// The glowing frame around some cells of the board.
class VFX_GemHighlightArea : public Component {
    COMPONENT(VFX_GemHighlightArea, Component)
public:
    void setArea(int w, int h); // cells

    Ref<SceneObject> topEdge, bottomEdge, leftEdge, rightEdge;
    int areaCellDist = 40, areaCellParticleEdge = 25, maxParticlesPerLength = 30; // for each cell
    Ref<Particles> topParticle, bottomParticle, leftParticle, rightParticle;
};

// ---- Movement

class FX_Rotation : public Component {
    COMPONENT(FX_Rotation, Component)
public:
    void OnFrame() override;
    float speed = 10; // turns a minute
};

class FX_GeoRoation : public Component {
    COMPONENT(FX_GeoRoation, Component)
public:
    void OnFrame() override;
    float speed = 10; // degrees a second
    bool rotX = false, rotY = false, rotZ = false;
};

class FX_ResetTransform : public Component {
    COMPONENT(FX_ResetTransform, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;
    bool resetPosition = false, resetScale = false;
};

// ---- Colours and pictures

class FX_ColorAnimation : public Component {
    COMPONENT(FX_ColorAnimation, Component)
public:
    void OnFrame() override;
    Ref<Renderer> rend;
    Color startColor, endColor;
};

class VFX_MapParticleEffect : public Component {
    COMPONENT(VFX_MapParticleEffect, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;

    bool ColorLerp = false;
    List<Ref<SpriteRenderer>> rend;
    Ref<SpriteRenderer> spriteRend; // its own
    Color startColor, endColor;
    float lerpSpeed = 2;
    bool ColorScroll = false;
    float scrollSpeed = 0.5f;
    bool TwinkleSwitch = false;
    float waitTime = 1;

private:
    Routine Twinkle();
    bool m_isOn = false, m_isOff = false;
};

class VFX_MeshFadeOut : public Component {
    COMPONENT(VFX_MeshFadeOut, Component)
public:
    void OnFrame() override;
    float FadeStartDelay = 2, FadeSpeed = 1; // seconds

private:
    List<Ptr<Material>> m_materials;
    bool m_hasBegun = false;
    float m_timer = 0, m_alpha = 1;
};

class UVScrollScript : public Component {
    COMPONENT(UVScrollScript, Component)
public:
    void OnAfterAnimation() override;
    int materialIndex = 0;
    Vector2 uvAnimationRate{0, 1}; // a second
    std::string textureName = "_MainTex";
    Vector2 uvOffset;
    Ref<Renderer> renderer;
};

class FX_RandomTextureSwap : public Component {
    COMPONENT(FX_RandomTextureSwap, Component)
public:
    void OnFirstFrame() override;
    Ptr<Texture> logo1, logo2, logo3;
    Ref<SceneObject> screenLogo;
};

// ---- What shows when

class FX_BannerControl : public Component {
    COMPONENT(FX_BannerControl, Component)
public:
    void OnFirstFrame() override;
    void ShowAnother();
    List<Ref<SceneObject>> movieFX;
};

class FX_DelayControl : public Component {
    COMPONENT(FX_DelayControl, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;
    int loopTimes = 3; // stops below 1; nobody counts it down
    Ref<SceneObject> fx1, fx2, fx3;
    float delayTime1 = 0, delayTime2 = 0;

private:
    Routine Alternate();
    RoutineHandle m_loop;
};

class VFX_Fuse_Trail : public Component {
    COMPONENT(VFX_Fuse_Trail, Component)
public:
    void OnFirstFrame() override;
    Ref<SceneObject> VFX_Prefab;
    List<Ref<SceneObject>> TrailObjs;
};

// A glimmer over masked tiles, for devices other than this game's. Here it only puts its parts out of the way, also
// after somebody has cleared `ForceDisableGlimmer`.
class FX_RandomControl : public Component {
    COMPONENT(FX_RandomControl, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<Image> mMaskImage;
    Ref<Mask> MaskComponent;
    Ref<SceneObject> obj1, obj2;
    float maskHideTime = 1, randomMin = 6, randomMax = 11;
    bool UseSeparateMaskImage = false;
    bool ForceDisableGlimmer = false;
    Ref<UITweenController> SlideTween;

private:
    void Show(bool shown);
    bool mGlimmerHidden = false;
};
