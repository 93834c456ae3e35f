#include "tutorial/GuidedTargets.h"

#include "app/home/ScreenQueries.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "events/missions/DailyMissionMainController.h"
#include "gacha/loot/GachaTileScript_r7.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/lists/SortTypeTileScript.h"

static constexpr GuidedName kNames[] = {
    {"BTN_ABILITY_BUTTON", "AbilityTray_Player", "battle"},
    {"BTN_USE", "Buttons/Use", "move"},
    {"MOVE_PAGE", "Panel", "move"},
    {"BTN_OppHealthBar", "Side_P2", "battle"},
    {"BTN_PIN_METER", "PinMeter", "battle"},
    {"BTN_PIN_METER_BAR", "PinMeter", "battle"},
    {"BTN_VICTORY_CONTINUE", "Bar/Big", "results"},
    {"BTN_PVE_CONTINUE", "Bar/Big", "results"},
    {"BTN_NAMEINPUT_OKAY", "Buttons/Ok", "popup"},
    {"BTN_LOOT", "Tabs/Loot", "frontEnd_main_menu_root"},
    {"BTN_BATTLE_HOME", "Tabs/Fight", "frontEnd_main_menu_root"},
    {"BTN_HOME_CAREER", "Modes/Career", "frontEnd_main_menu_root"},
    {"BTN_DAILY_MISSION", "Missions/Ball", "frontEnd_main_menu_root"},
    {"BTN_HOME", "Bar/Home", "frontEnd_gacha_main"},
    {"BTN_BACK_BUTTON", "Bar/Back", "frontEnd_gacha_main"},
    {"BTN_BUY_GACHA_1", "Packs/1", "frontEnd_gacha_details"},
    {"BTN_GACHA_OKAY", "BottomBar/Button_OK", "loot"},
    {"BTN_GACHA_OKAY_SINGLE_GACHA", "BottomBar/Button_OK", "loot"},
    {"BTN_GO", "Panel/Buttons/Go", "map"},
    {"BTN_BATTLE", "Foot/Buttons/Fight", "frontEnd_event"},
    {"BTN_PLAYER_SS", "Cards/You/1", "frontEnd_event"},
    {"BTN_SS_REPLACE", "Cards/You/1", "frontEnd_event"},
    {"BTN_SS_MANAGE", "Cards/You/1/Manage", "frontEnd_event"},
    {"BTN_PLAYER_TALENT", "YourName/Talent", "frontEnd_event"},
    {"BTN_OPP_TALENT", "TheirName/Talent", "frontEnd_event"},
    {"BTN_THE_ROAD", "List/Road", "fight"},
    {"BTN_LEVEL_UP", "Tabs/Details", "frontEnd_roster_ss"},
    {"BTN_LEVEL_UP_MAX", "Choice/Max", "frontEnd_roster_ss"},
    {"BTN_LEVEL_UP_BUY", "Improve/Go", "frontEnd_roster_ss"},
    {"BTN_BATTLENOW", "Foot/Buttons/Fight", "frontEnd_career_popup"},
};
std::span<const GuidedName> AllGuidedNames() { return kNames; }

// ---- Keys. Moves are found by their place among those of the player's combatant.

static Ptr<PlayerState> Combatant() { return LKGame_R50::InRing(PlayerType::User); }

static int PlaceOfMove(const PlayerState& combatant, std::string_view id)
{
    return combatant.AbilitySet.FindIndex([&](const Ptr<AbilityState>& move) { return move->Item && move->Item->Form->ID == id; });
}

static Ref<SceneObject> InTray(int place)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<AbilityTrayScript> tray = hud && !hud->AbilityTrays.empty() ? hud->AbilityTrays[0] : nullptr;
    if (!tray || place < 0 || place >= tray->AbilitySlots.Count()) return nullptr;
    return &tray->AbilitySlots[size_t(place)]->GetObject();
}

static Ref<SceneObject> InPopup(int place)
{
    const Ref<AbilityPopupController> popup = FindOnStack<AbilityPopupController>();
    if (!popup || place < 0 || place >= popup->CardSpawnPoints.Count()) return nullptr;
    return &popup->CardSpawnPoints[size_t(place)]->GetObject();
}

static Ref<SceneObject> InRoster(RosterSectionType section)
{
    const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
    if (!roster) return nullptr;
    roster->JumToSection(section);
    return roster->GetButtonSelectGender();
}

static constexpr struct {
    std::string_view key;
    Ref<SceneObject> (*find)(const std::string& argument);
} kKeys[] = {
    {"findfinisherabilitychargetile",
        [](const std::string&) {
            const Ptr<PlayerState> player = Combatant();
            return player ? InTray(player->GetFinisherAbilityIndex()) : nullptr;
        }},
    {"findplayerabilitychargetile",
        [](const std::string& move) {
            const Ptr<PlayerState> player = Combatant();
            return player && !move.empty() ? InTray(PlaceOfMove(*player, move)) : nullptr;
        }},
    {"chargedfinisherability",
        [](const std::string&) {
            const Ptr<PlayerState> player = Combatant();
            const auto isReady = [](const Ptr<AbilityState>& move) {
                return move->IsFinisher() && move->CostFilled >= move->GetLinkBasedCost();
            };
            return player ? InPopup(player->AbilitySet.FindIndex(isReady)) : nullptr;
        }},
    {"findplayerabilitytile",
        [](const std::string& move) {
            const Ptr<PlayerState> player = Combatant();
            return player && !move.empty() ? InPopup(PlaceOfMove(*player, move)) : nullptr;
        }},
    {"shardsorttype",
        [](const std::string&) -> Ref<SceneObject> {
            constexpr int kByShards = 5;
            for (const Ref<SortTypeTileScript>& choice : FindEvery<SortTypeTileScript>())
                if (choice->ButtonIndex == kByShards) return &choice->GetObject();
            return nullptr;
        }},
    {"superstarsgetinlootsections", [](const std::string&) { return InRoster(RosterSectionType::Loot); }},
    {"superstarsownedsections", [](const std::string&) { return InRoster(RosterSectionType::Owned); }},
};

static Ref<SceneObject> FindByKey(std::string_view name)
{
    const size_t open = name.find('<'), close = name.rfind('>');
    if (open == name.npos || close == name.npos || close < open) return nullptr;
    std::string_view key = name.substr(open + 1, close - open - 1);
    std::string argument;
    if (const size_t bracket = key.find('('), end = key.rfind(')'); bracket != key.npos && end != key.npos && end > bracket) {
        argument = Trim(key.substr(bracket + 1, end - bracket - 1));
        key = key.substr(0, bracket);
    }
    const std::string wanted = ToLower(Trim(key));
    for (const auto& known : kKeys)
        if (known.key == wanted) return known.find(argument);
    return nullptr;
}

// ---- Names

Ref<SceneObject> FindGuidedTarget(std::string_view name)
{
    if (name.starts_with("ABL_")) {
        const Ref<AbilityPopupController> popup = FindScreen<AbilityPopupController>();
        return popup ? popup->GetSpawnNodeAbility(std::string(name.substr(4))) : nullptr;
    }
    if (name == "BTN_PREMIUM_SS_GACHA") {
        const Ref<GachaTileScript_r7> tile = FindFirst<GachaTileScript_r7>();
        return tile ? Ref<SceneObject>(&tile->GetObject()) : nullptr;
    }
    if (name == "BTN_CORWELL_THUMB") {
        const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
        return roster ? roster->GetWrestlerCell(MiscParams::Instance().FTUEBrannocCorwellId) : nullptr;
    }
    if (name == "BTN_DAILY_MISSION_GO") {
        const Ref<DailyMissionMainController> missions = FindOnStack<DailyMissionMainController>();
        return missions ? missions->GetGoButtonForTutorial(MiscParams::Instance().FTUEDailyMissionId) : nullptr;
    }
    if (name == "FactionR23_PROffice_TheVoskar") {
        for (const Ref<WrestlerTileScript>& tile : FindEvery<WrestlerTileScript>())
            if (tile->Wrestler && tile->Wrestler->GetOriginalWrestlerID().find("SS_256") != std::string::npos) return &tile->GetObject();
        return nullptr;
    }
    if (name == "BTN_P1") {
        const Ref<MapCylinderController> map = MapCylinderController::Instance();
        const Ref<MapCylinderNodeScript> node = map ? map->GetMapNodeScript(0) : nullptr;
        return node ? Ref<SceneObject>(&node->GetObject()) : nullptr;
    }
    for (const GuidedName& known : kNames)
        if (known.name == name) return FindObject(known.path);
    if (const Ref<SceneObject> found = FindByKey(name)) return found;
    return name.empty() ? nullptr : FindObject(name);
}

Ref<SceneObject> GuidedTarget::Find()
{
    constexpr double kAgain = 0.25; // s: a screen that comes may have another of that name
    const bool isThere = m_object && m_object->IsActive();
    const bool isRenamed = isThere && m_object->GetName() != m_nameThen; // a list shows something else in that cell
    if (!m_name.empty() && (Clock::Real() >= m_next || isRenamed)) {
        m_object = FindGuidedTarget(m_name);
        m_nameThen = m_object ? m_object->GetName() : "";
        m_next = Clock::Real() + (m_object ? kAgain : 0);
        return m_object;
    }
    return isThere ? m_object : nullptr;
}
