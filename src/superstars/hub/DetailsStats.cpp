// RosterSuperstarDetailsController: the tiles of the stats, and how they count up after a change.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/StatRow.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Tile = RosterSuperstarDetailStatTileController;

static constexpr int kTilesInSight = 10;

// ---- Values

static float ValueIn(const BuffList& skills, const BuffData& skill, float otherwise)
{
    const auto same = std::ranges::find_if(skills, [&](const Ptr<BuffData>& each) { return each->BuffID == skill.BuffID; });
    return same == skills.end() ? otherwise : StatRow::ValueOf(**same);
}

List<float> RosterSuperstarDetailsController::GetStats(const WrestlerItem& superstar)
{
    List<float> values;
    for (const StatRow& row : StatRow::kAll) values.Add(float((superstar.*row.value)()));
    return values;
}

BuffList RosterSuperstarDetailsController::BuffsAt(float talent) const
{
    return TrainerDataManager::GetFilteredBuff(TrainerDataManager::Instance().GetActiveBuffsAsTrainer(
                                                   _Wrestler->Form->GroupID(), ToInt(talent), TrainerDataManager::Order::ByTalent),
        TrainerData::TrainerType::User);
}

namespace {
// A value that is changed for a question only.
template <class T>
class ForNow {
public:
    ForNow(T& place, T value) : m_place(place), m_before(std::exchange(place, value)) {}
    ForNow(const ForNow&) = delete;
    ~ForNow() { m_place = m_before; }

private:
    T& m_place;
    const T m_before;
};
} // namespace

// After what the player can do next on the open tab.
List<float> RosterSuperstarDetailsController::GetNextStats(bool getStatsAfterFuse, bool takeAffectFromHSF)
{
    if (!mOnImproveTab && takeAffectFromHSF) {
        const bool isPossible = mHollowStarIndex >= 0 && mHollowStarIndex <= _Wrestler->Form->Rarity();
        const ForNow filled(_Wrestler->StartedRarity, isPossible ? mHollowStarIndex : _Wrestler->StartedRarity);
        return GetStats(*_Wrestler);
    }
    if (getStatsAfterFuse && EvoSequenceController::IsActive() &&
        EvoSequenceController::Instance()->CurrentEvoMode() == EvoSequenceMode::Fuse) {
        const Ptr<WrestlerItem> fused = PlayerInfoScript::Resources().GetWrestlerFromGroupId(_Wrestler->Form->GroupID());
        return GetStats(fused ? *fused : *_Wrestler);
    }
    if (OpenedSubTab() != SubTab::Enhance && Level() < _Wrestler->MaxLevel()) {
        const ForNow paid(_Wrestler->Xp, _Wrestler->Xp + levelUpCost);
        return GetStats(*_Wrestler);
    }
    const Ptr<WrestlerItem> next = StandsHighest() ? nullptr : _Wrestler->CreateNextSS(false);
    return GetStats(next && next->Form ? *next : *_Wrestler);
}

// ---- The tiles at rest

Ref<Tile> RosterSuperstarDetailsController::GetTrainerStatTileAt(int index)
{
    while (trainerStatTiles.Count() <= index) trainerStatTiles.Add(Instantiate(StatTileTemplate, statTileGroup)->GetComponent<Tile>());
    const Ref<Tile> tile = trainerStatTiles[size_t(index)];
    Switch(tile, true);
    return tile;
}

void RosterSuperstarDetailsController::HideTrainerTilesFrom(int index)
{
    for (size_t i = size_t(index); i < trainerStatTiles.size(); ++i) Switch(trainerStatTiles[i], false);
}

// With what explains it.
Tile::Look RosterSuperstarDetailsController::LookOfStat(int place)
{
    const StatRow& row = StatRow::kAll[place];
    Tile::Look look = row.GetLook();
    if (row.toolTip) {
        const std::string text = ZQXLocalization::Fill(row.toolTip, ToInt(m_current.values[size_t(place)]));
        look.onInfo = Bind(
            this, [tile = statTiles[size_t(place)], text](RosterSuperstarDetailsController& self) { self.ShowTextToolTip(tile, text); });
    } else if (StatType(place) == StatType::Moves) {
        look.onInfo = Bind(this, &RosterSuperstarDetailsController::ShowMoveToolTip);
    }
    return look;
}

void RosterSuperstarDetailsController::PopulateStats()
{
    StopAnimateStatsRoutine();
    const List<float> next = GetNextStats(true, true);
    const BuffList nextSkills = BuffsAt(next[0]);
    for (int i = 0; i < StatTypeCount; ++i) {
        const Ref<Tile> tile = statTiles[size_t(i)];
        const int value = ToInt(m_current.values[size_t(i)]);
        tile->Populate(LookOfStat(i), value, ToInt(next[size_t(i)]) - value);
    }
    for (int i = 0; i < m_current.buffs.Count(); ++i) {
        const BuffData& skill = *m_current.buffs[size_t(i)];
        const Ref<Tile> tile = GetTrainerStatTileAt(i);
        const int value = ToInt(StatRow::ValueOf(skill));
        Tile::Look look = StatRow::LookOf(skill);
        look.onInfo = Bind(this, [tile, text = skill.Desc](RosterSuperstarDetailsController& self) { self.ShowTextToolTip(tile, text); });
        tile->Populate(std::move(look), value, ToInt(ValueIn(nextSkills, skill, StatRow::ValueOf(skill))) - value);
    }
    HideTrainerTilesFrom(m_current.buffs.Count());
    FinishStats();
}

void RosterSuperstarDetailsController::FinishStats()
{
    if (const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>()) {
        hub->UpdateLevelUpStatus(true, false, false, false);
        UpdateBadge();
    }
    statTileScroller->vertical = StatTypeCount + m_current.buffs.Count() > kTilesInSight;
    mEnhanceSubTab.SetTableTitle(
        ZQXLocalization::Get(_Wrestler->Form->Tier() == WrestlerTier::Gold ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
}

// ---- Counting up

namespace {
// Also gone when the routine is stopped.
class ShownMeanwhile {
public:
    explicit ShownMeanwhile(const Ref<SceneObject>& part) : m_part(part) { Switch(m_part, true); }
    ShownMeanwhile(const ShownMeanwhile&) = delete;
    ~ShownMeanwhile() { Switch(m_part, false); }

private:
    Ref<SceneObject> m_part;
};
} // namespace

Routine RosterSuperstarDetailsController::AnimateStats()
{
    const bool fillsStars = mHSF_FillUpNumber != 0;
    const bool hasClimbed = m_previous.tierRarity != m_current.tierRarity || fillsStars;
    // Whoever goes on has seen enough, and finds the numbers where they were going. Stars light up one by one to the end.
    ReadingPause::Begin();
    std::optional<ShownMeanwhile> blocked;
    if (fillsStars) blocked.emplace(ObjBlockEffect);
    const List<float> next = GetNextStats(false, true);
    const BuffList skills = m_current.buffs, nextSkills = BuffsAt(next[0]);
    const float duration = _LevelUpMode == LevelUpMode::MaxLevel || hasClimbed ? maxLevelUpDuration : oneLevelUpDuration;

    if (fillsStars) {
        mHSFStatTile->HSF_AnimateOriginalValue(mPrevStartedRarity, mHSF_FillUpNumber, 0);
        co_await Seconds(delayBetweenStatAnimation);
    }
    for (int i = 0; i < StatTypeCount; ++i) {
        const Ref<Tile> tile = statTiles[size_t(i)];
        const int from = ToInt(m_previous.values[size_t(i)]), to = ToInt(m_current.values[size_t(i)]);
        if (from == to || !tile->GetObject().IsActive()) continue;
        tile->AnimateOriginalValue(LookOfStat(i), from, to, nullptr, duration, StatType(i) == StatType::Moves ? nullptr : tile);
        co_await Seconds(delayBetweenStatAnimation);
    }
    for (int i = 0; i < skills.Count(); ++i) {
        const BuffData& skill = *skills[size_t(i)];
        const Ref<Tile> tile = GetTrainerStatTileAt(i);
        Tile::Look look = StatRow::LookOf(skill);
        look.onInfo = Bind(this, [tile, text = skill.Desc](RosterSuperstarDetailsController& self) { self.ShowTextToolTip(tile, text); });
        tile->AnimateOriginalValue(
            std::move(look), ToInt(ValueIn(m_previous.buffs, skill, 0)), ToInt(StatRow::ValueOf(skill)), nullptr, duration, nullptr);
        co_await Seconds(delayBetweenStatAnimation);
    }
    HideTrainerTilesFrom(skills.Count());

    const auto isCounting = [](const Ref<Tile>& tile) { return tile->IsCounting(); }; // no longer once it is switched off
    co_await Until([this, isCounting] { return !statTiles.Any(isCounting) && !trainerStatTiles.Any(isCounting); });

    if (fillsStars && _Wrestler->IsHasHollowRarity()) mHSFStatTile->PlayArrowTween(_Wrestler->StartedRarity, 1);
    for (int i = 0; i < StatTypeCount; ++i) {
        const int value = ToInt(m_current.values[size_t(i)]);
        if (statTiles[size_t(i)]->GetObject().IsActive()) statTiles[size_t(i)]->PlayArrowTween(value, ToInt(next[size_t(i)]) - value);
    }
    for (int i = 0; i < skills.Count(); ++i) {
        const BuffData& skill = *skills[size_t(i)];
        const int value = ToInt(StatRow::ValueOf(skill));
        trainerStatTiles[size_t(i)]->PlayArrowTween(value, ToInt(ValueIn(nextSkills, skill, StatRow::ValueOf(skill))) - value);
    }
    PlaySound(arrowSound);

    if (hasClimbed) co_await Seconds(oneLevelUpDuration);
    if (fillsStars) {
        co_await Seconds(0.25);
        StartRoutine(PulseHollowStarSelectable());
    }
    if (const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>(); hub && hasClimbed)
        StartRoutine(hub->PulseStars(1));
    if (fillsStars) mHSF_FillUpNumber = mPrevStartedRarity = 0;
    FinishStats();
}

void RosterSuperstarDetailsController::StopAnimateStatsRoutine() { animateStatsRoutine.Stop(); }

// ---- Explanations

void RosterSuperstarDetailsController::ShowMoveToolTip()
{
    const Ref<Tile> tile = statTiles[size_t(StatType::Moves)];
    UIToolTipController::Instance()->Show(
        tile->InfoButton(), statToolTipConfig, movesToolTipTemplate, New<ScreenInfo>(ScreenInfo{{INFO_WRESTLER, _Wrestler}}));
    PlaySound(clickSound);
}

void RosterSuperstarDetailsController::ShowTextToolTip(const Ref<Tile>& tile, const std::string& text)
{
    UIToolTipController::Instance()->Show(tile->InfoButton(), statToolTipConfig, text);
    PlaySound(clickSound);
}

void RosterSuperstarDetailsController::CloseToolTip()
{
    if (const Ref<UIToolTipController> toolTip = UIToolTipController::Instance(); toolTip && toolTip->IsActive()) toolTip->OnClickClose();
}
