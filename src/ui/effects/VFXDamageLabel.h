#pragma once
#include "ui/effects/VFXAutoDestroy.h"

class Image;
class Text;

// The number that rises from a superstar who is hit. The fight fills its parts.
class VFXDamageLabel : public VFXAutoDestroy {
    COMPONENT(VFXDamageLabel, VFXAutoDestroy)
public:
    Ref<Text> TxtDamage, TxtCrit;
    Ref<Image> RadialShatter;
    Ref<SceneObject> VfxDodge;
};
