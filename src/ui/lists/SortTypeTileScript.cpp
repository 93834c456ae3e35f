#include "ui/lists/SortTypeTileScript.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(SortTypeTileScript)
{
    FIELDS(SortName, DefaultBG, SelectedBG)
    OPTIONAL_FIELDS(ButtonIndex, btnOnClickAudioSource)
    BUTTONS(OnClick)
    OPERATIONS(OnPlayAudio)
}

void SortTypeTileScript::SetSelected(bool selected)
{
    Switch(SelectedBG, selected);
    Switch(DefaultBG, !selected);
}

void SortTypeTileScript::OnClick()
{
    if (btnOnClickAudioSource) PlaySound(btnOnClickAudioSource->clip);
    if (OnClickCallback) OnClickCallback(ButtonIndex);
}

void SortTypeTileScript::OnPlayAudio()
{
    if (OnClickAudioCallback) OnClickAudioCallback();
}
