#include "factions/feud/FactionFeudModalsScript.h"

#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/feud/FactionFeudScoringData.h"
#include "factions/feud/FeudPrizes.h"
#include "pvp/FightClubController.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

using Modals = FactionFeudModalsScript;

static const ScreenFacts s_modalFacts(
    Modals::templateName, {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome});

DESCRIBE(FactionFeudModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_modals");
    FIELDS(titleText, bodyText, actionText, actionButton, RuleScrollableList, ruleRowTemplate)
    BUTTONS(OnClickClose, OnClickAction)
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
    scoreValue->SetText("+" + std::to_string(rule.OutValue));
    Switch(featured, rule.IsFeature);
    Switch(newIcon, rule.IsFeature && !IsSeen(kRulesSeen, std::to_string(rule.FactionFeudRuleID)));
}

void Modals::ShowRules()
{
    const Ptr<FactionFeudData> feud = FeudPrizes::ShownFeud();
    if (!feud) return;
    List<Ptr<FactionFeudScoringData>> rules = FactionFeudScoringDataManager::Instance().GetDataForScoringId(feud->scoringID);
    StableSort(rules, [](const auto& a, const auto& b) { return a->IsFeature != b->IsFeature ? a->IsFeature : a->OutValue > b->OutValue; });
    for (const Ptr<FactionFeudScoringData>& rule : rules)
        Instantiate(ruleRowTemplate, RuleScrollableList)->GetComponent<FactionFeudRuleScript>()->Populate(*rule);
    for (const Ptr<FactionFeudScoringData>& rule : rules)
        if (rule->IsFeature) MarkSeen(kRulesSeen, std::to_string(rule->FactionFeudRuleID));
    MarkSeen(kFeudsSeen, feud->ID);
}

// ---- The other questions

Routine Modals::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto number = [&](std::string_view key) { return info ? info->TryGet<int>(key) : 0; };
    modalMode = info ? info->TryGet<modalModes>("modalMode") : modalModes::feudRules;
    mConfirmCallback = info ? info->TryGet<Callback<>>("confirmCall") : nullptr;
    isFightCard = info && info->KeyExists("IsFightCard");
    m_isAboutInjuries = info && info->TryGet<bool>("isAutoFillFeal");
    Empty(RuleScrollableList);
    const int packs = number("packCost"), cash = number("cashCost");
    switch (modalMode) {
    case modalModes::leaveConfirm: Show("!!FF_LEAVING_TITLE", ZQXLocalization::Get("!!FF_LEAVING_DESC"), "!!FF_BUTTON_LEAVE"); break;
    case modalModes::lootConfirm:
        Show("!!FC_GET_SS_TITLE", ZQXLocalization::Fill("!!FC_GET_SS_DESC", info->TryGet<std::string>("reqString")), "!!FF_BUTTON_LOOT");
        break;
    case modalModes::healConfirm:
        Show("!!FF_MODAL_HEAL", ZQXLocalization::Fill("!!FF_MODAL_HEAL_DESC", packs), "!!FF_BUTTON_HEAL");
        break;
    case modalModes::healAndBuyConfirm:
        if (packs < 1) Show("!!FF_MODAL_BUY_ONLY_HEAL", ZQXLocalization::Fill("!!FF_MODAL_BUY_ONLY_HEAL_DESC", cash), "!!FF_BUTTON_HEAL");
        else Show("!!FF_MODAL_BUY_AND_HEAL", ZQXLocalization::Fill("!!FF_MODAL_BUY_AND_HEAL_DESC", packs, cash), "!!FF_BUTTON_HEAL");
        break;
    case modalModes::autoFillFailed:
        Show("!!FC_AUTOFILL_FAIL_TITLE", ZQXLocalization::Get(m_isAboutInjuries ? "!!FF_AUTOFILL_FAIL_HEAL_DESC" : "!!FC_AUTOFILL_FAIL_DESC"),
            m_isAboutInjuries ? "!!BUTTON_OK" : "!!FF_BUTTON_LOOT");
        break;
    default: Show("!!FF_MODAL_RULES", "", "!!FF_BUTTON_RULES"); ShowRules();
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

void Modals::OnClickClose()
{
    if (const Ref<FightClubController> lineUp = FindOnStack<FightClubController>()) lineUp->ResetPostLeaveActions();
    CloseScreen();
}

void Modals::OnClickAction()
{
    if (IsClosing()) return;
    const Ref<FightClubController> lineUp = FindOnStack<FightClubController>();
    switch (modalMode) {
    case modalModes::healConfirm:
    case modalModes::healAndBuyConfirm: return Heal();
    case modalModes::leaveConfirm: {
        const Callback<> leave = std::exchange(mConfirmCallback, nullptr);
        CloseScreen();
        if (leave) leave();
        return;
    }
    case modalModes::autoFillFailed:
        if (m_isAboutInjuries) break;
        [[fallthrough]];
    case modalModes::lootConfirm:
        CloseScreen();
        if (lineUp) lineUp->LeaveFor(MenuType::Gacha);
        return;
    default: break;
    }
    CloseScreen();
}

void Modals::Heal()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (!isFightCard && feuds.curState() == FactionFeudManager::Inactive) return CloseScreen();
    List<Ptr<WrestlerItem>> hurt;
    const Ref<FightClubController> card = isFightCard ? FindOnStack<FightClubController>() : nullptr;
    const List<Ptr<WrestlerItem>> lineUp = card ? card->GetFilledWrestler() : feuds.curPlayerRoster ? feuds.curPlayerRoster->wrestlers : List<Ptr<WrestlerItem>>();
    for (const Ptr<WrestlerItem>& superstar : lineUp)
        if (superstar && superstar->GetCurrentHP() < superstar->HP()) hurt.Add(superstar);
    if (hurt.empty()) return CloseScreen();
    HealingManager::Instance()->HealWrestlerListWithHealthPacksAndHardCurrency(hurt, Bind(this, [](Modals& self, bool success, const Value&) {
        if (!success) return; // the player can try again, or close it
        if (const Ref<FactionFeudController> feud = FindOnStack<FactionFeudController>(); feud && !self.isFightCard) feud->routing = "join";
        self.CloseScreen();
    }));
}
