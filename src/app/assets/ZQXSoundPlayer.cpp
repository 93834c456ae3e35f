#include "app/assets/ZQXSoundPlayer.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ZQXSoundPlayer) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void ZQXSoundPlayer::Play(const Ptr<AudioClip>&, bool) { NOT_BUILT(); }
void ZQXSoundPlayer::PlayOneShot(const Ptr<AudioClip>&, bool) { NOT_BUILT(); }
void ZQXSoundPlayer::PlayErrorSound() { NOT_BUILT(); }
