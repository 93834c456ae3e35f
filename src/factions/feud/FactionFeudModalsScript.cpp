#include "factions/feud/FactionFeudModalsScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/feud/FactionFeudScoringData.h"
#include "factions/feud/FeudPrizes.h"
#include "pvp/club/FightClubController.h"
#include "pvp/HealModalsScript.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Modals = FactionFeudModalsScript;

static const ScreenFacts s_modalFacts(
    Modals::templateName, {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome});

DESCRIBE(FactionFeudModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_modals");
    FIELDS(titleText, bodyText, actionText, RuleScrollableList, ruleRowTemplate, objQoLIcon, healCost, cashCost, healCostText, cashCostText)
    FIELDS(packsOwnedText, cashOwnedText, TrophyODL)
    BUTTONS(OnClickAction, OnclickToolTipQoL)
}
DESCRIBE(FactionFeudRuleScript)
{
    TEMPLATE("Prefabs/Factions/FeudRule");
    FIELDS(description, scoreValue, featured, newIcon)
}

// ---- What the player has seen on this device. A damaged list counts as an empty one.

static constexpr std::string_view kRulesSeen = "FactionFeudRuleCheck", kFeudsSeen = "FactionFeudAutoOpenRulePopupCheck";

static ValueList ReadSeen(std::string_view key)
{
    const Value seen = Json::Parse(Preferences::GetText(key));
    return seen.IsList() ? seen.List() : ValueList();
}
static bool IsSeen(std::string_view key, std::string_view id)
{
    const ValueList seen = ReadSeen(key);
    return std::ranges::any_of(seen, [id](const Value& entry) { return entry.IsText() && entry.Text() == id; });
}
static void MarkSeen(std::string_view key, const std::string& id)
{
    if (id.empty() || IsSeen(key, id)) return;
    ValueList seen = ReadSeen(key);
    seen.Add(id);
    Preferences::SetText(key, Json::Write(seen));
}
bool Modals::HasSeenRulesOf(std::string_view feudId) { return IsSeen(kFeudsSeen, feudId); }

// ---- Rules, the special ones first

void FactionFeudRuleScript::Populate(const FactionFeudScoringData& rule)
{
    description->SetText(rule.GetFullDesc(rule.InValue));
    scoreValue->SetText("+" + Grouped(rule.OutValue));
    Switch(featured, rule.IsFeature);
    Switch(newIcon, rule.IsFeature && !IsSeen(kRulesSeen, std::to_string(rule.FactionFeudRuleID)));
}

static FBQOLManager_R55::Benefits MorePoints()
{
    return FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionFeudMorePoint);
}
void Modals::OnclickToolTipQoL() { FBQOLManager_R55::ShowToolTipQoL(objQoLIcon, MorePoints()); }

void Modals::ShowRulesNext()
{
    UIManager::Instance()->QueuePush(templateName, New<ScreenInfo>(ScreenInfo{{"modalMode", modalModes::feudRules}}));
}

void Modals::ShowRules()
{
    constexpr int kAnyFeud = 0; // before the first one
    const Ptr<FactionFeudData> shown = FeudPrizes::ShownFeud();
    const Ptr<FactionFeudData> feud = shown ? shown : FactionFeudDataManager::Instance().GetData(kAnyFeud);
    if (!feud) return;
    List<Ptr<FactionFeudScoringData>> rules = FactionFeudScoringDataManager::Instance().GetDataForScoringId(feud->scoringID);
    StableSort(rules, [](const auto& a, const auto& b) { return a->IsFeature != b->IsFeature ? a->IsFeature : a->OutValue > b->OutValue; });
    for (const Ptr<FactionFeudScoringData>& rule : rules)
        Instantiate(ruleRowTemplate, RuleScrollableList)->GetComponent<FactionFeudRuleScript>()->Populate(*rule);
    for (const Ptr<FactionFeudScoringData>& rule : rules)
        if (rule->IsFeature) MarkSeen(kRulesSeen, std::to_string(rule->FactionFeudRuleID));
    if (shown) MarkSeen(kFeudsSeen, feud->ID);
}

// Between two feuds there is something to look forward to.
void Modals::ShowTrophy()
{
    const List<FeudPrizes::Tier> tiers = FactionFeudManager::Instance()->curFactionFeud ? List<FeudPrizes::Tier>() : FeudPrizes::Tiers();
    const bool hasTrophy = !tiers.empty() && !tiers.front().trophyArt.empty();
    Switch(TrophyODL, hasTrophy);
    if (hasTrophy) ZQXResourceManager::LoadOnDemandLooseTextureToImage(tiers.front().trophyArt, TrophyODL);
}

// ---- The questions of the line-up

bool Modals::AskToHeal(const List<Ptr<WrestlerItem>>& team)
{
    const HealModalsScript::Cost cost = HealModalsScript::CostOf(team);
    if (cost.IsFree()) return false;
    UIManager::Instance()->QueuePush(
        templateName, New<ScreenInfo>(ScreenInfo{{"modalMode", cost.cash > 0 ? modalModes::healAndBuyConfirm : modalModes::healConfirm},
                          {"packCost", cost.packs}, {"cashCost", int(cost.cash)}}));
    return true;
}

Routine Modals::PushRoutine(Ptr<ScreenInfo> info)
{
    modalMode = info->Get<modalModes>("modalMode");
    mConfirmCallback = info->TryGet<Callback<>>("confirmCall");
    m_isAboutInjuries = info->TryGet<bool>("isAutoFillFeal");
    isFightCard = info->KeyExists("IsFightCard");
    Empty(RuleScrollableList);
    for (const Ref<SceneObject>& part : {healCost, cashCost}) Switch(part, false);
    Switch(TrophyODL, false);
    Switch(RuleScrollableList, modalMode == modalModes::feudRules);
    Switch(objQoLIcon, modalMode == modalModes::feudRules && !MorePoints().empty());
    switch (modalMode) {
    case modalModes::leaveConfirm: Show("!!FF_LEAVING_TITLE", ZQXLocalization::Get("!!FF_LEAVING_DESC"), "!!FF_BUTTON_LEAVE"); break;
    case modalModes::lootConfirm:
        Show("!!FC_GET_SS_TITLE", ZQXLocalization::Fill("!!FC_GET_SS_DESC", info->TryGet<std::string>("reqString")), "!!FF_BUTTON_LOOT");
        break;
    case modalModes::healConfirm: ShowHealing(info->TryGet<int>("packCost"), 0); break;
    case modalModes::healAndBuyConfirm: ShowHealing(info->TryGet<int>("packCost"), info->TryGet<int>("cashCost")); break;
    case modalModes::autoFillFailed:
        Show("!!FC_AUTOFILL_FAIL_TITLE",
            ZQXLocalization::Get(m_isAboutInjuries ? "!!FF_AUTOFILL_FAIL_HEAL_DESC" : "!!FC_AUTOFILL_FAIL_DESC"),
            m_isAboutInjuries ? "!!BUTTON_OK" : "!!FF_BUTTON_LOOT");
        break;
    case modalModes::feudRules:
        Show("!!FF_MODAL_RULES", "", "!!FF_BUTTON_RULES");
        ShowTrophy();
        ShowRules();
        break;
    }
    co_await UIScreen::PushRoutine(info);
}

void Modals::Show(std::string_view title, const std::string& body, std::string_view action)
{
    titleText->SetText(ZQXLocalization::Get(title));
    bodyText->SetText(body);
    Switch(bodyText, !body.empty());
    actionText->SetText(ZQXLocalization::Get(action));
}

void Modals::ShowHealing(int packs, int cash)
{
    if (modalMode == modalModes::healConfirm)
        Show("!!FF_MODAL_HEAL", ZQXLocalization::Fill("!!FF_MODAL_HEAL_DESC", packs), "!!FF_BUTTON_HEAL");
    else if (packs < 1) Show("!!FF_MODAL_BUY_ONLY_HEAL", ZQXLocalization::Fill("!!FF_MODAL_BUY_ONLY_HEAL_DESC", cash), "!!FF_BUTTON_HEAL");
    else Show("!!FF_MODAL_BUY_AND_HEAL", ZQXLocalization::Fill("!!FF_MODAL_BUY_AND_HEAL_DESC", packs, cash), "!!FF_BUTTON_HEAL");
    const LKResourceData& owned = PlayerInfoScript::Resources();
    packsOwnedText->SetText(ZQXLocalization::GetFormattedNumber(int64_t(owned.HealthPack())));
    cashOwnedText->SetText(ZQXLocalization::GetFormattedNumber(owned.HardCurrency()));
    Switch(healCost, packs > 0);
    healCostText->SetText("x" + Grouped(packs));
    Switch(cashCost, cash > 0);
    cashCostText->SetText(Grouped(cash));
}

void Modals::OnClickAction()
{
    if (IsClosing()) return;
    if (modalMode == modalModes::healConfirm || modalMode == modalModes::healAndBuyConfirm) return Heal();
    if (modalMode == modalModes::leaveConfirm) closeScreenCallback = std::exchange(mConfirmCallback, nullptr);
    else if (modalMode == modalModes::lootConfirm || (modalMode == modalModes::autoFillFailed && !m_isAboutInjuries))
        closeScreenCallback = [] { BottomMenuController::Instance()->OpenOnceCalm(MenuType::Gacha); }; // the line-up asks by itself
    CloseScreen();
}

// What the player wanted it for goes on by itself on the feud's screen.
void Modals::Heal()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (!isFightCard && feuds.curState() == FactionFeudManager::Inactive) return CloseScreen(); // it has ended meanwhile
    const Ref<FightClubController> lineUp = isFightCard ? FindOnStack<FightClubController>() : nullptr;
    const Ptr<FactionFeudMember>& own = feuds.curPlayerRoster;
    HealModalsScript::Heal(lineUp ? lineUp->GetFilledWrestler()
                           : own  ? own->wrestlers
                                  : List<Ptr<WrestlerItem>>(),
        Bind(this, [](Modals& self) {
            if (self.IsClosing()) return;
            const Ref<FactionFeudController> feud = FindOnStack<FactionFeudController>();
            if (feud && !self.isFightCard) feud->routing = "join";
            self.CloseScreen();
        }));
}
