#include "app/assets/SFXPitch.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/audio/AudioSource.h"

DESCRIBE(SFXPitch) { FIELDS(pitch_group, isAutoPlay) }

void SFXPitch::OnEnabled()
{
    const Ref<AudioSource> source = GetComponent<AudioSource>();
    if (!source || ZQXSoundPlayer::GetVolumeInSetting() <= 0) return;
    if (const Ref<ZQXSoundPlayer> sounds = ZQXSoundPlayer::Instance()) source->pitch = sounds->GetSFXPitch(pitch_group);
    if (isAutoPlay) source->Play();
}
