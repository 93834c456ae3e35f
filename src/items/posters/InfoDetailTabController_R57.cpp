#include "items/posters/InfoDetailTabController_R57.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "items/posters/BoostTileController_R57.h"
#include "items/posters/MomentPosterDetailController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterSections.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/posters/PosterSuperstars.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/effects/VFXManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InfoDetailTabController_R57)
{
    FIELDS(posterAnchor, posterTemplate, boostAnchor, boostTemplate, superstarAnchor, superstarTemplate, superstarArea, tokenLayout)
    FIELDS(requiredLayout, requiredText, nameText, boostTarget, superstarTarget, posterTarget, levelUpAnchor, blocker, arrows)
    FIELDS(viewMaxButton, viewMaxOn, viewMaxOff, maxAnchors)
    OPTIONAL_FIELDS(evolveStartSound, evolveFlashSound)
    BUTTONS(OnClickNextSS, OnClickPrevSS, OnClickViewMax, OnClickUpSellPopup, OnClickToolTipBoost, OnClickToolTipRequiredSS)
    BUTTONS(OnClickToolTipMomentPoster)
}

static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
static std::string TextOf(std::string_view key) { return ZQXLocalization::Get(key); }

void InfoDetailTabController_R57::Populate(const std::string& posterItemId, const Ref<MomentPosterDetailController_R57>& detail,
    MomentPosterFilterType, bool, const Ptr<WrestlerItem>& superstar, bool activeBtnMax)
{
    SetActiveBlockActionButton(false);
    detailController_R57 = detail;
    isActiveButtonMax = activeBtnMax;
    specificWrestler = superstar;
    if (activeBtnMax) {
        const MomentPosterRarityDataManager& bands = MomentPosterRarityDataManager::Instance();
        momentPosterItem = New<MomentPosterItem>(posterItemId, 0, bands.GetMaxLevel(), bands.GetMaxRarity(), true, /*fakeData*/ true);
    } else {
        posterId = posterItemId;
        momentPosterItem = Owned().MomentPosters.Find([&](const Ptr<MomentPosterItem>& poster) { return poster->ID == posterItemId; });
        if (!momentPosterItem) return;
        m_wasLocked = momentPosterItem->State() == MomentPosterState::Locked;
        Switch(viewMaxButton, momentPosterItem->Level < MomentPosterRarityDataManager::Instance().GetMaxLevel());
        ShowMaxButton(false);
    }

    if (!m_tile) m_tile = Instantiate(posterTemplate, posterAnchor)->GetComponent<MomentPosterTileScript_R57>();
    m_tile->Populate(momentPosterItem, nullptr, MomentPosterTileMode::Default);
    Write(nameText, momentPosterItem->DisplayName());
    ShowBoosts();
    ShowSuperstars();
    ShowState();
    if (detailController_R57) {
        if (std::exchange(detailController_R57->IsActiveVFXLevelUp, false)) {
            VFXManager::ReplaceAt(levelUpAnchor, "R57/FX_LevelUpFlare");
            m_tile->UpdateVfxLevelUpPoster();
        } else Empty(levelUpAnchor);
        detailController_R57->UpdateStatePoster();
        detailController_R57->DisplayArrowBadge(!activeBtnMax && momentPosterItem->CanLevelUp());
        Switch(arrows, !detailController_R57->IsGotoFromDeepLink());
    }
    if (!activeBtnMax) NoteAsSeen(); // what a preview shows has not happened
    Owned().currentMomentPosterItem = momentPosterItem;
}

void InfoDetailTabController_R57::NoteAsSeen()
{
    momentPosterItem->DisableNewBadge(/*shouldSaveDataToLocal*/ true);
    if (momentPosterItem->ShouldShowRarityUpBadge()) {
        StartRoutine(ShowEvolvePosterVFX()); // begins with the stars that the player has seen last
        momentPosterItem->DisableRarityUpBadge(/*shouldSaveDataToLocal*/ true);
    }
    if (!momentPosterItem->ReadyToActive()) return;
    momentPosterItem->ActiveMomentPoster();
    if (BadgingSystemManager_R48::HasInstance())
        BadgingSystemManager_R48::Instance()->SetRarityForMomentPoster(*momentPosterItem, /*save*/ true);
    m_tile->RefreshOnFocus();
    ShowSuperstars();
    ShowState();
}

// ---- What it shows

void InfoDetailTabController_R57::ShowBoosts()
{
    Empty(boostAnchor);
    List<Ptr<MomentPosterBoostItem>> boosts = momentPosterItem->BoostItem();
    StableSort(boosts, [](const auto& a, const auto& b) { return a->AffectGameMode() < b->AffectGameMode(); });
    const bool hasRisen = detailController_R57 && detailController_R57->IsActiveVFXLevelUp;
    for (const Ptr<MomentPosterBoostItem>& boost : boosts) {
        const Ref<BoostTileController_R57> line = Instantiate(boostTemplate, boostAnchor)->GetComponent<BoostTileController_R57>();
        line->Populate(*boost);
        if (hasRisen) line->GetValueLevelForDetailTab(*boost, momentPosterItem->previousLevel, momentPosterItem->Level, 0.5f);
    }
}

void InfoDetailTabController_R57::ShowSuperstars()
{
    constexpr int kInLowArea = 8;
    constexpr float kLow = 182, kHigh = 215;
    Empty(superstarAnchor);
    lstWrestlerTile.clear();
    superstarArea->SetMinHeight(momentPosterItem->WrestlerIDs().Count() > kInLowArea ? kHigh : kLow);
    for (const Ptr<WrestlerItem>& superstar : PosterSuperstars::Of(*momentPosterItem)) {
        const Ref<WrestlerTileScript> tile =
            PosterSuperstars::AddTile(superstarTemplate, superstarAnchor, superstar, WrestlerTileMode::MomentPoster);
        if (momentPosterItem->State() == MomentPosterState::Active) tile->ActiveBoostPoster();
        lstWrestlerTile.Add(tile);
    }
}

void InfoDetailTabController_R57::ShowState()
{
    const MomentPosterState state = momentPosterItem->State();
    Switch(tokenLayout, state == MomentPosterState::ReadyToUnlock || state == MomentPosterState::Locked);
    Switch(requiredLayout, state == MomentPosterState::InActive);
    Write(requiredText, ZQXLocalization::Fill("!!R57_REQUIRED_MOMENT_BOOTS_TEXT", momentPosterItem->NumberWrestlerRequire()));
}

void InfoDetailTabController_R57::ShowMaxButton(bool isOn)
{
    Switch(viewMaxOn, isOn);
    Switch(viewMaxOff, !isOn);
    for (int i = 0; i < maxAnchors.Count(); ++i) {
        if (isOn) VFXManager::ReplaceAt(maxAnchors[size_t(i)], i == 0 ? "R57/FX_StarPulse" : "R57/FX_PulseGlow");
        else Empty(maxAnchors[size_t(i)]);
    }
}

void InfoDetailTabController_R57::OnClickViewMax()
{
    const bool isOn = !isActiveButtonMax;
    Populate(posterId, detailController_R57, {}, {}, specificWrestler, isOn);
    ShowMaxButton(isOn);
}

// ---- Its neighbours

List<Ptr<MomentPosterItem>> InfoDetailTabController_R57::GetListPoster() const
{
    if (specificWrestler) return specificWrestler->GetActiveMomentPostersAffectToWrestler();
    const LKPlayerData& player = PlayerInfoScript::Player();
    List<MomentPosterSection> sections = MomentPosterSection::GetAll(player.momentPosterSortType, player.momentPosterDecendingSort);
    if (m_wasLocked) return sections.back().posters;
    sections.pop_back();
    List<Ptr<MomentPosterItem>> posters;
    for (const MomentPosterSection& section : sections) posters.AddAll(section.posters);
    return posters;
}

void InfoDetailTabController_R57::LeafThrough(int step)
{
    const List<Ptr<MomentPosterItem>> posters = GetListPoster();
    const int place = posters.FindIndex([this](const Ptr<MomentPosterItem>& poster) { return poster->ID == posterId; });
    if (posters.empty() || (posters.Count() == 1 && place == 0)) return;
    const int next = place < 0 && step < 0 ? posters.Count() - 1 : (place + step + posters.Count()) % posters.Count();
    const Ptr<MomentPosterItem>& poster = posters[size_t(next)];
    if (detailController_R57) detailController_R57->UpdatePosterItem(poster);
    Populate(poster->ID, detailController_R57, {}, {}, specificWrestler, false);
}

void InfoDetailTabController_R57::OnClickUpSellPopup()
{
    UIManager::Instance()->QueuePush("found_in_popup_r57", New<ScreenInfo>(ScreenInfo{{"moment_poster", momentPosterItem},
                                                               {"detail_tap_info", Ref(this)}, {"detail_info", detailController_R57}}));
}

void InfoDetailTabController_R57::OnClickToolTipBoost()
{
    UIToolTipController::Instance()->Show(boostTarget, {}, TextOf("!!R57_GET_TOOLTIP_BOOST_TEXT"));
}
void InfoDetailTabController_R57::OnClickToolTipRequiredSS()
{
    UIToolTipController::Instance()->Show(superstarTarget, {}, TextOf("!!R57_GET_TOOLTIP_REQUIRED_TEXT"));
}
void InfoDetailTabController_R57::OnClickToolTipMomentPoster()
{
    UIToolTipController::Instance()->Show(posterTarget, {}, TextOf(momentPosterItem->PosterData->Desc));
}

// ---- One more star

void InfoDetailTabController_R57::SetActiveBlockActionButton(bool active) { Switch(blocker, active); }

Routine InfoDetailTabController_R57::ShowEvolvePosterVFX()
{
    const Ptr<MomentPosterItem> poster = momentPosterItem;
    SetActiveBlockActionButton(true);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    m_tile->SetRarityText(badges ? std::max(badges->GetMomentPosterRarityBadge(poster->ID), 1) : poster->Rarity);
    co_await Seconds(1);

    const Vector3 goal = m_tile->GetTransform().GetPosition();
    const Ref<VFXManager> effects = VFXManager::Instance();
    for (const Ref<WrestlerTileScript>& tile : lstWrestlerTile) {
        if (!effects || !tile || !tile->Wrestler->IsPlayerOwned || !tile->Wrestler->HasContributedForMomentPosterRarityUp(*poster))
            continue;
        PlaySound(evolveStartSound);
        const Ref<SceneObject> trail =
            effects->PlayInCanvas("R57/FX_Evolve_Trail", &GetObject(), 1, tile->GetTransform().GetPosition(), {});
        if (trail) Tween::Position(trail, goal, 1);
    }
    co_await Seconds(0.1);

    m_tile->SetRarityText(poster->Rarity);
    PlaySound(evolveFlashSound);
    if (effects) effects->PlayInCanvas("R57/FX_PosterEvolve", &m_tile->GetObject(), 2.6f, goal, {});
    co_await Seconds(2.6);
    SetActiveBlockActionButton(false);
}
