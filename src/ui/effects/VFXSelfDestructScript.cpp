#include "ui/effects/VFXSelfDestructScript.h"

#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "ui/PlaySound.h"

DESCRIBE(VFXSelfDestructScript) { FIELDS(DestroyTime, sfx) }

void VFXSelfDestructScript::OnFirstFrame()
{
    PlaySound(sfx);
    DestroySoon(&GetObject(), DestroyTime);
}
