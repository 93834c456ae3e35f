#include "ui/ClickSound.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "core/OptionalFields.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/input/InputModule.h"
#include "engine/ui/Control.h"
#include "ui/PlaySound.h"

DESCRIBE(ClickSound) { OPTIONAL_FIELDS(clip) }

Ptr<AudioClip> ClickSound::Usual() { return Resources::Load<AudioClip>("Sounds/Click"); }
void ClickSound::PlayBack() { PlaySound("Sounds/Back"); }

static void OnTap(SceneObject& object)
{
    const Ref<Control> control = object.GetComponent<Control>();
    const Ref<ZQXSoundPlayer> player = control ? ZQXSoundPlayer::Instance() : nullptr;
    if (!player) return;
    if (control->CanBePressed()) {
        const Ref<ClickSound> own = object.GetComponent<ClickSound>();
        player->PlayOneShot(own ? own->clip : ClickSound::Usual());
    } else if (control->look != ControlLook::None) { // else it does not look like a button now
        player->PlayDisableButtonSound();
    }
}

static const bool s_listensToTaps = InputModule::onTap.Add(OnTap);
