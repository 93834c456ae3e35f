#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossMilestoneTile.h"
#include "factions/boss/FBScoutRequirementScript_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionData.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBScoutMissionProgressbarScript_R53)
{
    FIELDS(noSSEquipedImage, noSSEquipedImageWithoutPlus, SSRequiredImage, lockedImage, SSButtonSection, slottedWrestlerInfoObject,
        slottedWrestlerTalentText, milestones, milestonePrefab, progressBarSlider, normalStateUI, specialStateUI)
    OPTIONAL_FIELDS(equipSSVFX, noEquipedSSVFX, requirement, description, talentText, boostSection, scoutMissionInfoBtn, scoutBoostImage,
        boostDescriptionText, scoutMissionSpecialStateText, scoutMissionTimer, scoutMissionTemporaryLockedTimer)
    BUTTONS(OnClickSelectSSButton, OnClickReplaceButton, OnClickManageButton, OnClickScoutBoostImage, OnClickScoutMissionInfoButton)
}

using enum ScoutMissionState;
using enum ScoutMission_ScreenType;

static constexpr float kFillSeconds = 0.5f, kPlacementSeconds = 0.8f, kUntilPageIsThere = 0.825f;

// ---- The way

using Progress = FBScoutMissionProgressbarScript_R53::Progress;

Progress FBScoutMissionProgressbarScript_R53::CalculateProgressBarValue(const ScoutMissionInfo& mission, int talent)
{
    if (!mission.Form || mission.Form->TalentRequirement.empty()) return {};
    const List<int>& way = mission.Form->TalentRequirement;
    const int reached = mission.GetMilestoneIndex(talent), count = way.Count();
    const int from = reached < 0 ? 0 : way[size_t(reached)], to = way[size_t(std::min(reached + 1, count - 1))];
    float value = float(reached + 1) / float(count);
    if (to > from) value += float(talent - from) / float(to - from) / float(count);
    return {reached, value};
}

// One on each end of an equal part of the way.
void FBScoutMissionProgressbarScript_R53::ShowMilestones()
{
    Empty(milestones);
    m_milestones.clear();
    const ScoutMissionData* row = scoutMissionInfo->Form.get();
    const Ptr<ScoutBoostItem>& boost = scoutMissionInfo->scoutBoostItem;
    const int count = row ? row->TalentRequirement.Count() : 0;
    for (int i = 0; i < count; ++i) {
        const Ref<BossMilestoneTile> tile = BossMilestoneTile::Make(milestonePrefab, milestones, float(i + 1) / float(count));
        const bool hasBonus = boost && boost->Form && boost->buffData && i < boost->Form->BoostValues.Count();
        const std::string bonus = hasBonus ? ScoutBoostItem::TextOfValue(*boost->buffData, boost->Form->BoostValues[size_t(i)]) : "";
        tile->Populate(row->TalentRequirement[size_t(i)], scoutMissionInfo->state == UPCOMING ? "???" : bonus);
        Switch(tile->pointSection, scoutMissionInfo->state != UPCOMING);
        m_milestones.Add(tile);
    }
}

void FBScoutMissionProgressbarScript_R53::ColorMilestones(int reached) const
{
    using Look = BossMilestoneTile::Look;
    const Look done = scoutMissionInfo->IsExpired() ? Look::Over : Look::Reached;
    for (int i = 0; i < m_milestones.Count(); ++i) m_milestones[size_t(i)]->SetLook(i <= reached ? done : Look::Ahead);
}

void FBScoutMissionProgressbarScript_R53::Fill(int talent, float seconds)
{
    const Progress progress = CalculateProgressBarValue(*scoutMissionInfo, talent);
    Write(talentText, ZQXLocalization::Fill("!!BOSS_SCOUT_TALENT", ZQXLocalization::GetFormattedNumber(talent)));
    Tween::Stop(progressBarSlider);
    if (seconds <= 0) {
        progressBarSlider->SetNormalizedValue(progress.value);
        return ColorMilestones(progress.reached);
    }
    Tween::Slide(progressBarSlider, progress.value, seconds)
        .OnEnd(Bind(this, [reached = progress.reached](FBScoutMissionProgressbarScript_R53& self) { self.ColorMilestones(reached); }));
}
void FBScoutMissionProgressbarScript_R53::UpdateProgressBar(int talent)
{
    if (scoutMissionInfo) Fill(talent, kFillSeconds);
}

std::string FBScoutMissionProgressbarScript_R53::GetScoutBoostValue(const ScoutMissionInfo& mission)
{
    const Ptr<BuffData> buff = mission.scoutBoostItem ? mission.scoutBoostItem->buffData : nullptr;
    return buff ? ScoutBoostItem::TextOfValue(*buff, mission.assignedWrestler ? buff->Value : 0) : "";
}

// ---- The mission

void FBScoutMissionProgressbarScript_R53::Populate(const Ptr<ScoutMissionInfo>& mission, ScoutMission_ScreenType screen)
{
    screenType = screen;
    scoutMissionInfo = mission;
    if (!mission) return;
    equippedWrestler = mission->state == UPCOMING ? nullptr : mission->assignedWrestler;
    const bool isSpecial = mission->state == TEMPORARY_LOCKED || mission->state == TIED_PROGRESS;
    Switch(normalStateUI, !isSpecial);
    Switch(specialStateUI, isSpecial);
    if (isSpecial) return ShowSpecialState();
    ShowMilestones();
    ShowSlot();
    Fill(mission->currentTalent, 0);
    const bool isPage = screen == SCOUT_MISSION, hasBoost = isPage && mission->scoutBoostItem && mission->scoutBoostItem->Form;
    Switch(boostSection, hasBoost);
    Switch(scoutMissionTimer, isPage);
    if (hasBoost) {
        SharedSpritesHolder::StartLoadODL(scoutBoostImage, mission->scoutBoostItem->Form->Icon);
        Write(boostDescriptionText, GetScoutBoostValue(*mission));
    }
    UpdateTimer();
}

// The player scouts for a faction that he has left, or may begin only tomorrow.
void FBScoutMissionProgressbarScript_R53::ShowSpecialState()
{
    const bool isLocked = scoutMissionInfo->state == TEMPORARY_LOCKED;
    Write(scoutMissionSpecialStateText,
        isLocked ? ZQXLocalization::Get("!!R53_SCOUT_MISSION_TEMPORARY_LOCKED")
                 : ZQXLocalization::Fill("!!R53_SCOUT_MISSION_TIED_PROGRESS", Text::Literal(scoutMissionInfo->tiedFactionName)));
    Switch(scoutMissionTemporaryLockedTimer, isLocked);
    if (!isLocked || !scoutMissionTemporaryLockedTimer) return;
    scoutMissionTemporaryLockedTimer->UpdateTimer(uint32_t(std::max<int64_t>(scoutMissionInfo->endTime - TFUtils::EpochTime(), 0)), [] {});
    scoutMissionTemporaryLockedTimer->Refresh();
}

void FBScoutMissionProgressbarScript_R53::UpdateTimer()
{
    if (screenType != SCOUT_MISSION || !scoutMissionTimer || !scoutMissionInfo) return;
    const auto write = [](const Ref<Text>& label, const char* key) { Write(label, ZQXLocalization::Get(key)); };
    const Ref<Text> label = scoutMissionTimer->txtTimer;
    scoutMissionTimer->StopUpdateTimer();
    if (scoutMissionInfo->state != PARTICIPATED && scoutMissionInfo->state != NOT_PARTICIPATED)
        return write(label, scoutMissionInfo->state == UPCOMING ? "!!R53_UPCOMING" : "!!R37_EXPIRED");
    scoutMissionTimer->UpdateTimer(uint32_t(std::max<int64_t>(scoutMissionInfo->endTime - TFUtils::EpochTime(), 0)),
        [label, write] { write(label, "!!R37_EXPIRED"); });
    scoutMissionTimer->Refresh();
}

void FBScoutMissionProgressbarScript_R53::OnEnabled()
{
    Follow(this, ScoutMissionManager::onMissionProgressUpdate, &FBScoutMissionProgressbarScript_R53::OnMissionProgressUpdate);
}
void FBScoutMissionProgressbarScript_R53::OnAppFocus(bool focused)
{
    if (focused) UpdateTimer();
}
void FBScoutMissionProgressbarScript_R53::OnMissionProgressUpdate(int talent)
{
    const ScoutMissionManager& scouts = *ScoutMissionManager::Instance();
    if (screenType != SCOUT_MISSION || !scoutMissionInfo || !scouts.IsOpenToDayMission()) return;
    UpdateProgressBar(talent);
    Write(boostDescriptionText, GetScoutBoostValue(*scoutMissionInfo));
}

// ---- The slot

void FBScoutMissionProgressbarScript_R53::ShowSlot()
{
    const ScoutMissionState state = scoutMissionInfo->state;
    const bool isOpen = state == PARTICIPATED || state == NOT_PARTICIPATED, isPage = screenType == SCOUT_MISSION;
    ShowPortrait();
    Switch(lockedImage, !equippedWrestler && !isOpen);
    Switch(noEquipedSSVFX, !equippedWrestler && isOpen);
    Switch(SSButtonSection, false);
    Switch(slottedWrestlerInfoObject, bool(equippedWrestler));
    if (equippedWrestler) Write(slottedWrestlerTalentText, ZQXLocalization::GetFormattedNumber(equippedWrestler->Talent()));
    const bool asks = isPage && !equippedWrestler && scoutMissionInfo->Form && !scoutMissionInfo->Form->SSRequirement.IsEmpty();
    Switch(requirement, asks);
    Switch(description, isPage && !asks);
    if (asks && requirement) requirement->Populate(scoutMissionInfo->Form->SSRequirement);
}

void FBScoutMissionProgressbarScript_R53::ShowPortrait()
{
    ZQXResourceManager::RemoveOdlLoadingIcon(SSRequiredImage);
    const Ptr<Sprite>& empty = screenType == VIEW_PARTICIPANT ? noSSEquipedImageWithoutPlus : noSSEquipedImage;
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<Sprite> shared = equippedWrestler && sprites ? sprites->GetWrestlerPortrait(*equippedWrestler) : nullptr;
    if (!equippedWrestler || shared) SSRequiredImage->SetSprite(shared ? shared : empty);
    else SharedSpritesHolder::StartLoadODL(SSRequiredImage, equippedWrestler->PortraitTextureODL());
}

void FBScoutMissionProgressbarScript_R53::EquipSuperstar(const Ptr<WrestlerItem>& superstar)
{
    if (!scoutMissionInfo) return;
    equippedWrestler = superstar;
    ShowSlot();
    m_placement.Stop();
    m_placement = StartRoutine(ShowPlacement(0));
}
void FBScoutMissionProgressbarScript_R53::RemoveSuperstar()
{
    if (!scoutMissionInfo) return;
    equippedWrestler = nullptr;
    UpdateProgressBar(scoutMissionInfo->currentTalent);
    ShowSlot();
}
void FBScoutMissionProgressbarScript_R53::SetSuperStar(const Ptr<WrestlerItem>& superstar)
{
    ScoutMissionManager::Instance()->SetWrestler(superstar);
    EquipSuperstar(superstar);
}

Routine FBScoutMissionProgressbarScript_R53::ShowPlacement(float after)
{
    if (after > 0) co_await Seconds(after);
    Switch(equipSSVFX, true);
    co_await Seconds(kPlacementSeconds);
    Switch(equipSSVFX, false);
}

void FBScoutMissionProgressbarScript_R53::Focus()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!events || !events->BossEventUnlocked || !events->InScoutMissionPhase()) return;
    const Ptr<ScoutMissionInfo> mission = scoutMissionInfo ? scoutMissionInfo : ScoutMissionManager::Instance()->GetTodayMission();
    if (!mission) return;
    Populate(mission, screenType);
    if (!std::exchange(shouldShowEquipVFX, false)) return;
    m_placement.Stop();
    m_placement = StartRoutine(ShowPlacement(kUntilPageIsThere));
}

// ---- Buttons

void FBScoutMissionProgressbarScript_R53::OnClickSelectSSButton()
{
    if (screenType != SCOUT_MISSION || !scoutMissionInfo) return;
    if (scoutMissionInfo->state != PARTICIPATED && scoutMissionInfo->state != NOT_PARTICIPATED) return;
    if (!equippedWrestler) return SelectWrestler();
    const bool opens = !SSButtonSection->IsActive();
    Switch(SSButtonSection, opens);
    Switch(description, !opens);
}
void FBScoutMissionProgressbarScript_R53::OnClickReplaceButton() { SelectWrestler(); }

void FBScoutMissionProgressbarScript_R53::SelectWrestler()
{
    if (!scoutMissionInfo || !UIManager::Instance()->IsIdle()) return; // a hasty second press
    const auto info = New<ScreenInfo>(ScreenInfo{{"Mode", "Scout_MissionSelect"}, {"ScoutMissionKey", scoutMissionInfo}});
    if (scoutMissionInfo->Form && !scoutMissionInfo->Form->SSRequirement.IsEmpty()) {
        const ScoutMissionSlotRequirement& needed = scoutMissionInfo->Form->SSRequirement;
        if (!needed.SuperStarID.empty()) info->Add("ScoutSSRequire", needed.SuperStarID);
        else if (!needed.EraGroupIDs.empty()) info->Add("ScoutRequireMulti", needed.EraGroupIDs);
        info->Add("genderRequire", needed.Gender);
    }
    UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
}

void FBScoutMissionProgressbarScript_R53::OnClickManageButton()
{
    if (equippedWrestler && UIManager::Instance()->IsIdle()) RosterSuperstarHubController::Open(equippedWrestler);
}

void FBScoutMissionProgressbarScript_R53::OnClickScoutBoostImage()
{
    const Ptr<ScoutMissionInfo> mission = ScoutMissionManager::Instance()->GetCurrentOpenMission();
    if (mission && mission->scoutBoostItem && mission->scoutBoostItem->buffData)
        UIToolTipController::Instance()->Show(&scoutBoostImage->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Auto},
            mission->scoutBoostItem->buffData->Desc);
}
void FBScoutMissionProgressbarScript_R53::OnClickScoutMissionInfoButton()
{
    UIToolTipController::Instance()->Show(scoutMissionInfoBtn, {}, ZQXLocalization::Get("!!R53_SCOUTING_MISSION_DESCRIPTION"));
}
