#include "items/belts/BeltScreens.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

void SetLook(const Ref<Button>& button, bool looksEnabled)
{
    if (const Ref<CanvasGroup> look = button ? button->GetComponent<CanvasGroup>() : nullptr) look->SetAlpha(looksEnabled ? 1 : 0.55f);
}

void PlaySound(const char* clip)
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(Resources::Load<AudioClip>(clip));
}

bool IsInView(const SceneObject& tile, const RectTransform& frame)
{
    const RectTransform::Corners corners = frame.GetWorldCorners();
    const float place = tile.GetTransform().GetPosition().y;
    return place >= corners.bottomLeft.y && place <= corners.topRight.y;
}
