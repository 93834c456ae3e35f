// What the people of a city say. While teams prepare, they remind the player of places without defenders; in battle they tell who
// fights; at the end they say goodbye.
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Random.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"

static constexpr float kBubbleTime = 4; // s

DESCRIBE(InvasionMapBubbleController_R28)
{
    TEMPLATE("Prefabs/Invasion/Bubble");
    FIELDS(img_Bubble)
}
void InvasionMapBubbleController_R28::Populate(const Ptr<Sprite>& picture, float seconds)
{
    if (picture) img_Bubble->SetSprite(picture);
    DestroySoon(&GetObject(), seconds);
}

void InvasionMapCityController_R28::ShowBubble(INVASION_BUBBLE_TYPE type, const std::string& name)
{
    using enum INVASION_BUBBLE_TYPE;
    if (isShowingBubble && type != LOST && type != WIN) return;
    isShowingBubble = true;
    Empty(UnderContructionEffect);
    HideTakenOver();
    const Ref<SceneObject>& side = type == LOST ? root_BubbleRight : root_BubbleLeft;
    Instantiate(prb_Bubble, side)
        ->GetComponent<InvasionMapBubbleController_R28>()
        ->Populate(SharedSpritesHolder_R28::Instance()->GetInvasionBubble(name), kBubbleTime);
    m_closingBubble.Stop();
    m_closingBubble = StartRoutine(CloseBubbleCallback(kBubbleTime));
}

Routine InvasionMapCityController_R28::CloseBubbleCallback(float seconds)
{
    co_await Seconds(seconds);
    co_await EndOfFrame();
    isShowingBubble = false;
    if (FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation) InitBubbles();
    else UpdateAllCityUI();
}

void InvasionMapCityController_R28::StopBubbleRoutine()
{
    if (!IsHQ()) m_saying.Stop();
}
void InvasionMapCityController_R28::HideAllBubble()
{
    m_closingBubble.Stop(); // it would begin anew over a chosen city
    Empty(root_BubbleLeft);
    Empty(root_BubbleRight);
    isShowingBubble = false;
}

// ---- Now and then

void InvasionMapCityController_R28::InitBubbles()
{
    if (!IsHQ() && !m_saying) m_saying = StartRoutine(SaySomething());
}

Routine InvasionMapCityController_R28::SaySomething()
{
    using enum INVASION_BUBBLE_TYPE;
    co_await Seconds(0.5);
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    if (phase == InvasionPhase::End) {
        co_await Seconds(Random::Between(1, 149));
        ShowBubble(END, "End_" + std::to_string(Random::Between(1, 4)));
    } else if (phase == InvasionPhase::Preparation && invasionElementData_R28->team_id == FactionInvasionManager_R28::TeamId()) {
        co_await Seconds(Random::Between(15, 29));
        if (invasionElementData_R28->isEmptyNode()) ShowBubble(EMPTY_CITY, "Empty_City");
        else if (invasionElementData_R28->isEmptySlot()) ShowBubble(EMPTY_SLOT, "Empty_Node");
    }
}

// The player has changed who defends it.
void InvasionMapCityController_R28::UpdateCityBaseData(const InvasionSlotCoordinates& place)
{
    if (IsHQ() || place.TeamPosition != invasionElementData_R28->team_position ||
        place.ElementIndex != invasionElementData_R28->element_index)
        return;
    StopBubbleRoutine();
    InitBubbles();
    UpdateCityHealth();
}

// ---- Battles

// Both sides as the player sees the map. Empty when the battle is elsewhere, or one of them is not on this map.
std::optional<InvasionMapCityController_R28::Sides> InvasionMapCityController_R28::SidesOf(
    const InvasionMapBattleSlotData_R28& battle) const
{
    if (IsHQ() || battle.element_id != invasionElementData_R28->ElementID()) return {};
    const Map<std::string, int>& positions = PlayerInfoScript::Instance()->invasionMapData_R28->ListTeamPositionRotate;
    const auto positionOf = [&](const std::string& team) { return team.empty() ? 0 : positions.Get(team, 0); };
    const Sides sides{positionOf(battle.attack.team_id), positionOf(battle.defend.team_id)};
    return sides.attacker > 0 && sides.defender > 0 ? std::optional(sides) : std::nullopt;
}

void InvasionMapCityController_R28::StartInvasionBattleCallback(const Battle& battle)
{
    using enum INVASION_BUBBLE_TYPE;
    const std::optional<Sides> sides = SidesOf(*battle);
    if (!sides) return;
    const std::string attacker = std::to_string(sides->attacker), defender = std::to_string(sides->defender);
    const Ptr<InvasionMapNodeStateData> node = invasionElementData_R28->GetNode(battle->node_id);
    if (node && node->IsFinal()) ShowBubble(FINAL_NODE, "Final_Node_" + attacker + "_" + defender);
    else if (battle->defend.team_id == InvasionElementData_R28::kNeutral) ShowBubble(BATTLING, "Battling_6");
    else ShowBubble(BATTLING, "Battling_" + std::to_string(sides->attacker + sides->defender)); // each pair has a sum of its own
}

void InvasionMapCityController_R28::EndInvasionBattleCallback(const Battle& battle)
{
    using enum INVASION_BUBBLE_TYPE;
    using Result = InvasionMapBattleSlotEnum;
    const std::optional<Sides> sides = SidesOf(*battle);
    if (!sides) return;
    if (battle->result == Result::Win || battle->result == Result::Defeat) {
        const bool hasWon = battle->result == Result::Win;
        ShowBubble(WIN, "Win_" + std::to_string(hasWon ? sides->attacker : sides->defender));
        ShowBubble(LOST, "Lost_" + std::to_string(hasWon ? sides->defender : sides->attacker));
    }
    UpdateCityHealth();
    ShowWhoseItWillBe();
}
