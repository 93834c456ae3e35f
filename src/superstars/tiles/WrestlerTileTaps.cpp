// WrestlerTileScript: what a tap does in each mode.
#include "superstars/tiles/WrestlerTileScript.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/RPS.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "pvp/PVPOffensiveSSController.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Mode = WrestlerTileMode;

void WrestlerTileScript::OnClickPortrait()
{
    if (TutorialController::HasInstance() && TutorialController::Instance()->IsFlagTutorialActive()) return;
    // An empty tile reacts only in the two pre-match modes, where the tap goes to the callback
    // with the tile itself. The other branches may therefore rely on Wrestler being set.
    if (!Wrestler && !IsMode({Mode::PreMatchSelect, Mode::PreMatchSelectOpponent})) return;

    switch (TileMode) {
    case Mode::RosterMain:
    case Mode::CustomMoveButton:
    case Mode::RosterFullView: PlayerInfoScript::Resources().SetCurrentWrestler(Wrestler); break;
    case Mode::PrepScreenWrestlerSlot: PickForCampaign(); break;
    case Mode::OffensiveSS:
    case Mode::OffensiveSSWrestlerSelect:
    case Mode::DefensiveSSWrestlerSelect: PickForVersus(); break;
    case Mode::RosterInventory:
    case Mode::RosterInventoryNewSS:
    case Mode::RosterInventorySecret:
    case Mode::RosterInventoryGreyedout:
    case Mode::FeudOppSelect:
    case Mode::GetInLoot:
    case Mode::PreMatchSelect:
    case Mode::PreMatchSelectOpponent:
    case Mode::StrapR48: OnClickCallback(this); break;
    case Mode::ShardConversion:
    case Mode::LevelUpTabActiveR57:
        // Without a callback the tap does nothing, so no click is heard either.
        if (!OnClickCallback) break;
        OnClickCallback(this);
        PlaySound(clickSound);
        break;
    case Mode::MomentPoster:
    case Mode::EvolveTabActiveR57:
    case Mode::EvolveTabInActiveR57:
    case Mode::EvolveTabInActiveNotOwnedR57: OnClickWrestlerTileMomentPosterMode(this); break;
    case Mode::BoostedBenefitPopupR57:
    case Mode::NotBoostedBenefiPopupR57: OnClickWrestlerTileBoostedBenefitMode(this); break;
    // A tap in any other mode is ignored.
    default: break;
    }
}

// ---- Line-ups

void WrestlerTileScript::PickForCampaign()
{
    const Ref<PVEPrepScreenController> screen = UIManager::Instance()->TryGetScreen<PVEPrepScreenController>();
    if (!screen) return;
    // SelectedSlot counts from 1 and the lists from 0, so slot 1 reads requirement 0.
    const int slot = screen->SelectedSlot - 1;
    const GameStateData& state = PlayerInfoScript::State();
    // Without an active quest the list is empty, and so no slot has a requirement.
    const List<std::string> requirements = state.CurrentActiveQuest ? state.CurrentActiveQuest->QuestRequirements() : List<std::string>();
    // A slot of -1 or one past the end of the list has no requirement, and the check also guards
    // the index used below.
    const bool hasRequirement = slot >= 0 && slot < requirements.Count();
    if (mLocked || (hasRequirement && !Wrestler->CanHeFightThisMatch(requirements[size_t(slot)], GenderType::Universal, false)))
        return PlayErrorSound();

    PlayerInfoScript::Resources().SetCurrentWrestler(Wrestler, slot);
    screen->DisplayWrestlerSlots(Wrestler, slot, false, true);
    // The link bonuses depend on who stands in both line-ups, so they are worked out after the
    // superstar has been set.
    LinkBonusController::Instance()->UpdateLinkBonuses(state.PlayerWrestlers, state.OpponentWrestlers);
}

// Serves three modes: one reopens the choice for the offensive line-up, one takes a superstar for
// it and the last sets the defender. The second argument of Populate is true for asking and false
// for taking.
void WrestlerTileScript::PickForVersus()
{
    constexpr auto kOffence = WrestlerSlotMode::OffensiveSS;
    const Ref<PVPOffensiveSSController> screen = UIManager::Instance()->TryGetScreen<PVPOffensiveSSController>();
    if (TileMode == Mode::OffensiveSS) { // stands in the line-up already, and asks for the choice
        if (screen) screen->Populate(kOffence, true);
        return;
    }
    // Only the two choosing modes get here, so a lock does not stop a tap on a superstar already
    // in the line-up.
    if (mLocked || !screen) return PlayErrorSound();
    if (TileMode == Mode::OffensiveSSWrestlerSelect) screen->Populate(kOffence, false);
    else screen->SetSelectedDefensiveSS(Wrestler);
}

// Shows a glow on the selected tile if its superstar is strong against at least one of the first
// two opponents.
void WrestlerTileScript::UpdateRPSFX(bool selected)
{
    // The old glow goes before any check, so a tile that is deselected or emptied loses it too.
    // The member is cleared in the same step and does not keep pointing at an object about to be
    // destroyed.
    if (RPSAdvantageIndicator) DestroySoon(std::exchange(RPSAdvantageIndicator, nullptr));
    const Ref<PVPOffensiveSSController> screen = GetComponentAbove<PVPOffensiveSSController>();
    if (!Wrestler || !selected || !screen || !mImageGem) return;

    List<Ptr<WrestlerItem>> opponents = screen->GetWrestlers();
    // Only the first two opponents count; a third one cannot cause the glow. The list is a local
    // one, so shortening it leaves the screen's line-up alone.
    if (opponents.size() > 2) opponents.resize(2);
    if (!opponents.Any([this](const Ptr<WrestlerItem>& opponent) { return RPS::IsStrongAgainst(Wrestler, opponent); })) return;
    StartRoutine(RPSPopulateSequence(ZQXLODManager::IsLowEndDevice() ? screen->RPSAdvantageTemplateLowrez : screen->RPSAdvantageTemplate));
}

// Behind the class gem, a moment later.
Routine WrestlerTileScript::RPSPopulateSequence(Ref<SceneObject> effect)
{
    if (!effect) co_return;
    // The member lets UpdateRPSFX remove the glow later. The local keeps to this very object
    // across the wait, even if the member has been given another meanwhile.
    const Ref<SceneObject> glow = RPSAdvantageIndicator = Instantiate(effect, &mImageGem->GetObject());
    glow->SetParent(mImageGem->GetObject().GetParent());
    // The glow becomes a sibling of the gem and comes first among them, so the gem is drawn over
    // it.
    glow->SetAsFirstSibling();
    glow->SetActive(false);
    co_await Seconds(1);
    Switch(glow, true);
}

// ---- Moment posters

void WrestlerTileScript::OnClickWrestlerTileMomentPosterMode(Ref<WrestlerTileScript>)
{
    const WrestlerData& row = *Wrestler->Form;
    // Someone without the subscription that this superstar belongs to gets its offer, and the
    // poster details are not opened.
    if (row.isJQVS() && !PlayerInfoScript::Subscriptions().IsSubscriber(row.JqvsSubsGroupID()))
        return SubscriptionOfferDetailController_r32::Open(row.JqvsSubsGroupID());

    const Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"wrestler", Wrestler}, {"showDetails", true}});
    // Exactly one of the two keys is set, depending on whether the player owns the superstar.
    info->Add(Wrestler->IsPlayerOwned ? "showSSManager" : "showFindPoster", true);
    if (Wrestler->IsPlayerHas()) info->Add("showCurrent", true);
    // The loot ID is added only while a roster is open and its dictionary knows the superstar's
    // group.
    if (const Ref<RosterInventoryController> roster = OpenRoster())
        if (const std::string* loot = roster->WrestlerToLootDict.Find(row.GroupID())) info->Add("loot_id", *loot);
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", info);
}

void WrestlerTileScript::OnClickWrestlerTileBoostedBenefitMode(Ref<WrestlerTileScript>)
{
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!tooltip) return;
    tooltip->Show(GetTransform().GetPosition(), {.tailDirection = UIToolTipController::TailDirection::Auto},
        MergeBoostDesc(Wrestler->GetActivatedMomentPosterBoosts()), Wrestler->GetMomentPosterRelatedToWrestler(), Wrestler);
}

bool WrestlerTileScript::IsTheSameBoost(const BoostData& a, const BoostData& b)
{
    // BoostVal is left out on purpose of the comparison, as it is the amount that SumUp adds
    // together.
    return a.Buff == b.Buff && a.BoostResultValue2 == b.BoostResultValue2;
}

// Clones, of which the first of each kind has the value of all.
static List<Ptr<MomentPosterBoostItem>> SumUp(const List<Ptr<MomentPosterBoostItem>>& boosts)
{
    // Works on clones because the sums are written into BoostVal; adding to the given boosts would
    // change the superstar's own values each time the tooltip opens.
    List<Ptr<MomentPosterBoostItem>> sums;
    for (const Ptr<MomentPosterBoostItem>& boost : boosts) {
        const auto sum = std::find_if(sums.begin(), sums.end(), [&](const Ptr<MomentPosterBoostItem>& other) {
            // Boosts merge only within one game mode. One without BoostData matches nothing and
            // gets an entry of its own.
            return boost->BoostData && other->BoostData && other->AffectGameMode() == boost->AffectGameMode() &&
                   WrestlerTileScript::IsTheSameBoost(*other->BoostData, *boost->BoostData);
        });
        // The first of a kind is cloned and later ones are added to it: values 5 and 10 leave one
        // entry of 15. InitBuff follows each addition, since the value it was set up with has
        // changed.
        if (sum == sums.end()) {
            sums.Add(boost->Clone());
        } else {
            (*sum)->BoostVal += boost->BoostVal;
            (*sum)->InitBuff();
        }
    }
    return sums;
}

// Builds one block of text for each game mode that has boosts: an empty line, the mode's name in
// brackets, then one line with a dash for each boost.
std::string WrestlerTileScript::MergeBoostDesc(const List<Ptr<MomentPosterBoostItem>>& boosts)
{
    const List<Ptr<MomentPosterBoostItem>> sums = SumUp(boosts);
    std::string text;
    // Counting up to COUNT needs the modes to be numbered from 0 without gaps. The blocks follow
    // that order, whatever the order of the boosts.
    for (int mode = 0; mode < int(MomentPosterGameMode::COUNT); ++mode) {
        std::string lines;
        for (const Ptr<MomentPosterBoostItem>& boost : sums)
            if (boost->AffectGameMode() == MomentPosterGameMode(mode)) lines += "- " + boost->Desc() + "\n";
        if (!lines.empty()) text += "\n[" + GetDescGameModeName(MomentPosterGameMode(mode)) + "]\n" + lines;
    }
    return text;
}

std::string WrestlerTileScript::GetDescGameModeName(MomentPosterGameMode mode)
{
    // COUNT is an enumerator too, so it has to be excluded by hand. For a mode whose name is X the
    // text key is !!R57_X_GAME_MODE; anything else gives an empty name.
    const bool hasName = IsDefined(mode) && mode != MomentPosterGameMode::COUNT;
    return hasName ? ZQXLocalization::Get("!!R57_" + std::string(NameOf(mode)) + "_GAME_MODE") : "";
}
