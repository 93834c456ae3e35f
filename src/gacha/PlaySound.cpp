#include "gacha/PlaySound.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/audio/AudioClip.h"

void PlaySound(const Ptr<AudioClip>& sound)
{
    if (!sound) return;
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(sound);
}
