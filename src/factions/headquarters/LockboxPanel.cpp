#include "factions/headquarters/LockboxPanel.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/FactionR23Util.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/FactionData.h"
#include "gacha/GrabBagData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using State = LockBoxState;

DESCRIBE(LockboxPanel)
{
    FIELDS(activeState, inactiveState, objCoolDown, objBagIcon, lockboxCollection, coolDownTitle, coolDownValue, tierValue, pointValue)
    FIELDS(lblInactiveMsg, grabBagIcon, pointSlider, progressValueHighlight)
    OPTIONAL_FIELDS(lblInactiveDesc, lockboxIcon)
}

static constexpr const char *kEndsIn = "!!HEADOFFICE_LOCKBOX_COOLDOWN_END", *kNextIn = "!!HEADOFFICE_LOCKBOX_COOLDOWN_NEXTIN";

void LockboxPanel::Reset()
{
    m_lastState = State::NONE;
    m_isNewLockbox = m_isClimbing = false;
}

// ---- Parts

void LockboxPanel::ShowMessage(const char* message, const char* description, bool hasBag)
{
    Switch(activeState, false);
    Switch(inactiveState, true);
    Switch(objCoolDown, hasBag);
    Switch(objBagIcon, hasBag);
    Switch(lockboxIcon, hasBag);
    Write(tierValue, "");
    Write(lblInactiveMsg, ZQXLocalization::Get(message));
    Write(lblInactiveDesc, description ? ZQXLocalization::Get(description) : "");
    ShowFullBar();
}

void LockboxPanel::ShowFullBar()
{
    pointSlider->SetLimits(0, 1);
    pointSlider->SetValue(1);
}

// From one tier to the next. Above the last there is nothing more to reach.
void LockboxPanel::ShowProgress(const FactionLockBoxInfoData& row, int points)
{
    for (const Ref<SceneObject>& part : {activeState, objCoolDown, objBagIcon}) Switch(part, true);
    Switch(inactiveState, false);
    const int tier = row.GetCurrentTier(points);
    Write(tierValue, Grouped(tier) + "/" + Grouped(row.maxTier));
    if (tier >= row.maxTier) {
        Write(pointValue, Grouped(points));
        return ShowFullBar();
    }
    const int from = tier > 0 ? row.TierPointReq[size_t(tier) - 1] : 0, to = row.TierPointReq[size_t(tier)];
    Write(pointValue, Grouped(points - from) + "/" + Grouped(to - from));
    pointSlider->SetLimits(float(from), float(to));
    pointSlider->SetValue(float(points));
}

void LockboxPanel::ShowTimer(const char* title, const DateTime& end)
{
    Write(coolDownTitle, ZQXLocalization::Get(title));
    Write(coolDownValue, FactionR23Util::BuildSeasonDaysString(FactionR23Util::GetTimeLeft(end)));
}

// That of the next tier, as long as there is one.
void LockboxPanel::ShowBag(const FactionLockBoxInfoData& row, int tier)
{
    if (row.TierRewardGrabBagId.empty()) return;
    const int place = std::clamp(tier, 0, row.TierRewardGrabBagId.Count() - 1);
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(std::string(Trim(row.TierRewardGrabBagId[size_t(place)])));
    if (bag && !bag->BagTextureStore.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->BagTextureStore, grabBagIcon);
}

void LockboxPanel::ShowPicture(const FactionLockBoxInfoData& row)
{
    Switch(lockboxIcon, !row.Image.empty());
    if (lockboxIcon && !row.Image.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/R23/LockBox/" + row.Image, lockboxIcon);
}

// ---- The state

void LockboxPanel::Show(const Lockbox& lockbox, int points, FactionHeadOfficeLockboxData& own)
{
    if (m_isClimbing) return;
    State state = lockbox ? lockbox->lockboxState : State::NONE_OF_LOCKBOX;
    if (state == State::NONE || state == State::TIER_UP) return;
    const List<FactionLockBoxInfoDataManager::LockboxTimeLine> line = FactionLockBoxInfoDataManager::Instance().GetLockboxTimeline();
    const int next = lockbox ? lockbox->LockboxTimeLineID + 1 : 0;
    if (state == State::WAIT_FOR_NEXT_LOCKBOX && next >= line.Count()) state = State::NONE_OF_LOCKBOX;

    const bool isFresh = state == State::ACTIVE || (state == State::ELIGIBLE && m_isNewLockbox);
    if (const State last = std::exchange(m_lastState, state); isFresh && last != State::NONE && last != state)
        own.UserPoint = own.LockBoxPoint = points = 0;
    Switch(lockboxCollection, state == State::COLLECTION);
    objBagIcon->GetTransform().SetLocalScale(state == State::COLLECTION ? kLarge : kUsual);
    if (state == State::NONE_OF_LOCKBOX)
        return ShowMessage("!!HEADOFFICE_LOCKBOX_STATE_COMINGSOON", "!!HEADOFFICE_LOCKBOX_STATE_COMINGSOON_DESC", /*hasBag=*/false);

    const FactionLockBoxInfoData& row = *lockbox->currentLockboxData;
    const LockBoxInfoSchedule& times = lockbox->currentLockboxSchedule;
    if (isFresh) {
        ShowProgress(row, points);
        ShowTimer(kEndsIn, times.CollectionTime);
    } else if (state == State::COLLECTION) {
        ShowProgress(row, points);
        ShowFullBar();
        Write(pointValue, ZQXLocalization::Get("!!HEADOFFICE_LOCKBOX_STATE_COLLECT_REWARD"));
        ShowTimer(kEndsIn, times.EndTime);
    } else if (state == State::ELIGIBLE) {
        ShowMessage("!!HEADOFFICE_LOCKBOX_STATE_INELIGIBLE", "!!HEADOFFICE_LOCKBOX_STATE_INELIGIBLE_DESC", /*hasBag=*/true);
        ShowTimer(kEndsIn, times.EndTime);
    } else {
        const bool isOver = state == State::WAIT_FOR_NEXT_LOCKBOX;
        ShowMessage("!!HEADOFFICE_LOCKBOX_STATE_WAITING", "!!HEADOFFICE_LOCKBOX_STATE_WAITING_DESC", /*hasBag=*/true);
        ShowTimer(kNextIn, isOver ? line[size_t(next)].lockboxSchedule.StartTime : times.StartTime);
    }
    const bool showsNext = state == State::WAIT_FOR_NEXT_LOCKBOX;
    const FactionLockBoxInfoData& pictured = showsNext ? *line[size_t(next)].lockboxInfo : row;
    ShowPicture(pictured);
    ShowBag(pictured, showsNext ? 0 : row.GetCurrentTier(points));
    if (state == State::COLLECTION || state == State::WAIT_FOR_NEXT_LOCKBOX) m_isNewLockbox = true;
    if (state == State::ACTIVE || state == State::INACTIVE) m_isNewLockbox = false;
}

// Before the next one begins, they still stand where they came to in the one before.
void LockboxPanel::ShowOthers(const Lockbox& lockbox, const Ptr<FactionLockBoxInfoData>& row, int points)
{
    if (!lockbox) return ShowMessage("!!HEADOFFICE_LOCKBOX_STATE_COMINGSOON", nullptr, /*hasBag=*/false);
    const bool isWaiting = lockbox->lockboxState == State::INACTIVE;
    const LockBoxInfoSchedule& times = lockbox->currentLockboxSchedule;
    ShowProgress(*row, points);
    ShowBag(*row, row->GetCurrentTier(points));
    ShowPicture(*row);
    if (isWaiting) ShowTimer(kNextIn, times.StartTime);
    else ShowTimer(kEndsIn, times.EndTime);
}

// ---- New points

void LockboxPanel::ClimbTo(const Lockbox& lockbox, int from, int to)
{
    if (lockbox && !m_isClimbing && GetObject().IsActive()) StartRoutine(Climb(lockbox, from, to));
}

Routine LockboxPanel::Climb(Lockbox lockbox, int from, int to)
{
    const HoldFlag climbing(m_isClimbing);
    const FactionLockBoxInfoData& row = *lockbox->currentLockboxData;
    const auto fill = [](LockboxPanel& self, float points) { self.pointSlider->SetValue(points); };
    const int before = row.GetCurrentTier(from), after = row.GetCurrentTier(to);
    const Color usual = pointValue->GetColor();
    pointValue->SetColor(progressValueHighlight);
    Write(pointValue, "+" + Grouped(to - from));
    co_await Seconds(0.3f);
    const float secondsEach = 1.f / float(std::max(after - before, 1));
    for (int tier = before; tier < after; ++tier) {
        const int goal = row.TierPointReq[size_t(tier)];
        ShowProgress(row, std::max(from, tier > 0 ? row.TierPointReq[size_t(tier) - 1] : 0));
        Write(pointValue, "");
        co_await Tween::Number(pointSlider->GetValue(), float(goal), secondsEach, Bind(this, fill));
        Write(pointValue, ZQXLocalization::Get("!!HEADOFFICE_LOCKBOX_STATE_TIER_UP"));
        ShowBag(row, tier + 1);
        co_await Seconds(0.5f);
    }
    if (after == before) co_await Tween::Number(pointSlider->GetValue(), float(to), 1, Bind(this, fill));
    pointValue->SetColor(usual);
    ShowProgress(row, to);
}
