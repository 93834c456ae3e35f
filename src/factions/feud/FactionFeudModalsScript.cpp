#include "factions/feud/FactionFeudModalsScript.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudScoringData.h"
#include "factions/feud/FeudPrizes.h"
#include "net/ICMultiplayer.h"
#include "social/JumpSteps.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Modals = FactionFeudModalsScript;

static const ScreenFacts s_modalFacts(
    Modals::templateName, {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome});

DESCRIBE(FactionFeudModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_factionfeud_modals");
    FIELDS(titleText, bodyText, actionText, RuleScrollableList, ruleRowTemplate, objQoLIcon)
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
    scoreValue->SetText("+" + std::to_string(rule.OutValue));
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

// ---- The questions of the line-up

Routine Modals::PushRoutine(Ptr<ScreenInfo> info)
{
    modalMode = info->Get<modalModes>("modalMode");
    mConfirmCallback = info->TryGet<Callback<>>("confirmCall");
    m_isAboutInjuries = info->TryGet<bool>("isAutoFillFeal");
    Empty(RuleScrollableList);
    Switch(objQoLIcon, modalMode == modalModes::feudRules && !MorePoints().empty());
    switch (modalMode) {
    case modalModes::leaveConfirm: Show("!!FF_LEAVING_TITLE", ZQXLocalization::Get("!!FF_LEAVING_DESC"), "!!FF_BUTTON_LEAVE"); break;
    case modalModes::lootConfirm:
        Show("!!FC_GET_SS_TITLE", ZQXLocalization::Fill("!!FC_GET_SS_DESC", info->TryGet<std::string>("reqString")), "!!FF_BUTTON_LOOT");
        break;
    case modalModes::autoFillFailed:
        Show("!!FC_AUTOFILL_FAIL_TITLE",
            ZQXLocalization::Get(m_isAboutInjuries ? "!!FF_AUTOFILL_FAIL_HEAL_DESC" : "!!FC_AUTOFILL_FAIL_DESC"),
            m_isAboutInjuries ? "!!BUTTON_OK" : "!!FF_BUTTON_LOOT");
        break;
    case modalModes::feudRules:
        Show("!!FF_MODAL_RULES", "", "!!FF_BUTTON_RULES");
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

// The line-up asks by itself when something would be lost.
static Routine OpenLootForFeud()
{
    co_await Jump::UntilCalm();
    BottomMenuController::Instance()->OnClickButton(MenuType::Gacha);
}

void Modals::OnClickAction()
{
    if (IsClosing()) return;
    if (modalMode == modalModes::leaveConfirm) closeScreenCallback = std::exchange(mConfirmCallback, nullptr);
    else if (modalMode == modalModes::lootConfirm || (modalMode == modalModes::autoFillFailed && !m_isAboutInjuries))
        closeScreenCallback = [] { ICMultiplayer::Instance()->StartRoutine(OpenLootForFeud()); };
    CloseScreen();
}
