#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class Particles;
class Text;

// How effects end. Their copies of materials need no care: they go with the renderer that holds them.

// Looks every half second whether the particles of an effect are over. One that has died counts again at each later look, so
// an effect of which only some have died ends a little later, and one that loops doesn't keep the others for ever.
class FadedParticles : public Component {
    COMPONENT(FadedParticles, Component)
public:
    List<Ref<Particles>> pSystems;

protected:
    Routine WaitUntilFaded(); // of all at or below the object
};

// Put on an effect by who plays it.
class VFXSelfDestroy : public FadedParticles {
    COMPONENT(VFXSelfDestroy, FadedParticles)
public:
    void StartDestroyAfter(float seconds) { StartRoutine(DestroyAfter(seconds)); }
    void StartAutoDestroy() { StartRoutine(DestroyWhenFaded()); }

private:
    Routine DestroyAfter(float seconds);
    Routine DestroyWhenFaded();
};

class VFXAutoDestructParticles : public FadedParticles {
    COMPONENT(VFXAutoDestructParticles, FadedParticles)
public:
    void OnEnabled() override { StartRoutine(EndWhenFaded()); }

    bool OnlyDeactivate = false;

private:
    Routine EndWhenFaded();
};

// Ends so many seconds after it was switched on.
class VFXAutoDestroy : public Component {
    COMPONENT(VFXAutoDestroy, Component)
public:
    void OnEnabled() override { StartRoutine(EndLater()); }

    float destroyAfter = 1;
    bool OnlyDeactivate = false;
    bool isPooling = false; // goes back to its pool

private:
    Routine EndLater();
};

class VFXDamageLabel : public VFXAutoDestroy {
    COMPONENT(VFXDamageLabel, VFXAutoDestroy)
public:
    Ref<Text> TxtDamage, TxtCrit;
    Ref<Image> RadialShatter;
    Ref<SceneObject> VfxDodge;
};

class VFXSelfDestructScript : public Component {
    COMPONENT(VFXSelfDestructScript, Component)
public:
    void OnFirstFrame() override;

    float DestroyTime = 1.3f;
    Ptr<AudioClip> sfx;
};

class FX_Destroy : public Component {
    COMPONENT(FX_Destroy, Component)
public:
    void OnFirstFrame() override;

    Ref<SceneObject> obj; // itself unless set
    float timer = 0;
};

// Never shows for longer than a frame.
class AutoDisableObject : public Component {
    COMPONENT(AutoDisableObject, Component)
public:
    void OnFrame() override { GetObject().SetActive(false); }
};

// Templates name these two.
class VFX_ParticleCleanup : public Component {
    COMPONENT(VFX_ParticleCleanup, Component)
};
class AutoReleaseMaterial : public Component {
    COMPONENT(AutoReleaseMaterial, Component)
public:
    bool IsRoot = true;
};

// Spares slow devices what they can do without.
class HideLowrezObjectScript : public Component {
    COMPONENT(HideLowrezObjectScript, Component)
public:
    void OnEnabled() override;

    List<Ref<SceneObject>> ObjectsToHide;
    bool ShouldDestroy = false;
};
