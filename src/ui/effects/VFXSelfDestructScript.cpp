#include "ui/effects/VFXSelfDestructScript.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(VFXSelfDestructScript) { FIELDS(DestroyTime, sfx) }

void VFXSelfDestructScript::OnFirstFrame()
{
    if (sfx && ZQXSoundPlayer::Instance()) ZQXSoundPlayer::Instance()->PlayOneShot(sfx);
    DestroySoon(&GetObject(), DestroyTime);
}
