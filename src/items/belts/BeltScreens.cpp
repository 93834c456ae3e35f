#include "items/belts/BeltScreens.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

void SetLook(const Ref<Button>& button, bool looksEnabled)
{
    if (const Ref<CanvasGroup> look = button ? button->GetComponent<CanvasGroup>() : nullptr) look->SetAlpha(looksEnabled ? 1 : 0.55f);
}

void PlaySound(const char* clip)
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(Resources::Load<AudioClip>(clip));
}
