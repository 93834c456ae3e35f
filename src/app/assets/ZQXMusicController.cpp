#include "app/assets/ZQXMusicController.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"

#include <cmath>

DESCRIBE(ZQXMusicController) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void ZQXMusicController::Init() { NOT_BUILT(); }
void ZQXMusicController::UpdateMusicStatus() { NOT_BUILT(); }
float ZQXMusicController::GetVolumeInSetting() { return Preferences::GetFloat("Music_Volume", 1); }
float ZQXMusicController::LinearToDecibel(float linear) { return linear == 0 ? -144 : 20 * std::log10(linear); }
void ZQXMusicController::SetMusicVolume(float linear) { NOT_BUILT(); }
void ZQXMusicController::StartPlayListMusic(int index) { NOT_BUILT(); }
void ZQXMusicController::PlayVictoryMusic(bool win) { NOT_BUILT(); }
void ZQXMusicController::RestartMusic() { NOT_BUILT(); }
void ZQXMusicController::RestartMusicIfNotPlaying() { NOT_BUILT(); }
void ZQXMusicController::StopMusic() { NOT_BUILT(); }
int ZQXMusicController::GetPlayListIndex() const
{
    NOT_BUILT();
    return -1;
}
void ZQXMusicController::SetEffectsVolume(float) { NOT_BUILT(); }
