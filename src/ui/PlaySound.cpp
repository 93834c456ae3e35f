#include "ui/PlaySound.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"

void PlaySound(const Ptr<AudioClip>& sound)
{
    if (!sound) return;
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(sound);
}

void PlaySound(const char* path) { PlaySound(Resources::Load<AudioClip>(path)); }

void PlayErrorSound()
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayErrorSound();
}
