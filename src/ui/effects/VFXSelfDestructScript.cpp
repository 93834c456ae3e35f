#include "ui/effects/VFXSelfDestructScript.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "ui/PlaySound.h"

DESCRIBE(VFXSelfDestructScript)
{
    FIELDS(DestroyTime)
    OPTIONAL_FIELDS(sfx)
}

void VFXSelfDestructScript::OnFirstFrame()
{
    PlaySound(sfx);
    DestroySoon(&GetObject(), DestroyTime);
}
