#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/TemplateParts.h"

static constexpr float kOneIcon = 42, kMoreIcons = 85; // units of width

void BattleHudControllerUI_R50::OnClickPause()
{
    if (const Ref<BattlePauseController> menu = BattlePauseController::Instance()) menu->ShowPauseMenu();
}

void BattleHudControllerUI_R50::OnBackButton() { OnClickPause(); }

void BattleHudControllerUI_R50::HidePauseMenu()
{
    if (const Ref<BattlePauseController> menu = BattlePauseController::Instance()) menu->HidePauseMenu();
}

void BattleHudControllerUI_R50::DestroyPauseMenu()
{
    if (pauseButton) DestroySoon(&std::exchange(pauseButton, nullptr)->GetObject());
    if (const Ref<BattlePauseController> menu = FindFirst<BattlePauseController>()) menu->DestroyPauseMenu(); // never makes one
}

// Beside the pause button stand the rules of the match.
void BattleHudControllerUI_R50::PopulateButtonPauseRules()
{
    const bool isBoss = BattleConnectionManager_R50::IsBossBattleMode();
    Switch(SettingIcon, isBoss);
    Switch(iconPauseImage, !isBoss);
    Switch(iconPauseGlowImage, !isBoss);

    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<Chapter_R46> chapter = PlayerInfoScript::Books().currentChapter;
    const Ptr<Quest_R46> inBook = quest && chapter ? PVEUtils_R46::GetQuestById(chapter, quest->ID) : nullptr;
    int count = 0;
    const auto show = [&](const Ref<SceneObject>& icon) {
        Switch(icon, true);
        ++count;
    };
    if (quest) {
        if (quest->MatchType() == SpecialMatchType::TagTeam && quest->WinType() == "All_SS") show(icon_RulesDefeatAll);
        if (quest->ListSubMatchType().Contains(SpecialSubMatchType::Survival))
            show(chapter && chapter->isScoringMatch() ? icon_RulesScoringMatch : icon_RulesSurvival);
        if (inBook && inBook->Persistency == 1) show(icon_RulesPersistent);
        const bool isEvent = quest->Chapter() && quest->Chapter()->IsTicketedEventR46();
        if (count == 0 && isEvent && chapter && chapter->ActiveScoring) show(icon_Rules);
    }
    Switch(icon_RulesBG, count > 0);
    if (icon_RulesBG) icon_RulesBG->SetWidth(count == 1 ? kOneIcon : kMoreIcons);
}

void BattleHudControllerUI_R50::SetMusicFilter(float frequency)
{
    if (masterMixer) masterMixer->SetFloat("musicLPF", frequency);
}

void BattleHudControllerUI_R50::SetSFXFilter(float frequency)
{
    if (masterMixer) masterMixer->SetFloat("sfxLPF", frequency);
}
