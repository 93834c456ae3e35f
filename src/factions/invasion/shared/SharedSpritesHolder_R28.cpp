#include "factions/invasion/shared/SharedSpritesHolder_R28.h"

#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"

#include <array>

static constexpr const char* kHolder = "Prefabs/Invasion/SharedSprites";

DESCRIBE(SharedSpritesHolder_R28)
{
    TEMPLATE("Prefabs/Invasion/SharedSprites");
    FIELDS(InvasionCircleCity, InvasionCircleHQ, InvasionCityHQ, InvasionCity, InvasionNeutralCity, InvasionRank, Invasion_Bubble)
    FIELDS(CityLayoutEmtySlot, WhiteStickSlot, GrayStickSlot, CyanStickSlot, OrangeStickSlot, MagentaStickSlot)
    FIELDS(Mask_1_Team, Mask_2_Team_Left, Mask_2_Team_Right, InvasionPointIcon, Button_Green, Button_Grey, Button_Orange, Button_Red)
    FIELDS(TapCityEffect, TapCityEffectLow, TapSNeutralEffect, CanBattleCityEffect, CanBattleCityEffectLow, CanBattleSNeutralEffect)
    FIELDS(UnderAttackEffect, UnderContructionEffect, TargetEffect, TargetEffectLow)
}

Ref<SharedSpritesHolder_R28> SharedSpritesHolder_R28::Instance()
{
    if (!s_instance) Instantiate(Template::Load(kHolder)); // which registers itself
    return s_instance;
}
void SharedSpritesHolder_R28::OnCreated() { s_instance = this; }
void SharedSpritesHolder_R28::OnDestroyed()
{
    if (s_instance.get() == this) s_instance = nullptr;
}

// ---- Teams

Color SharedSpritesHolder_R28::GetInvasionCircleCityColor(int position)
{
    static constexpr Color kColors[] = {Color::FromBytes(0, 217, 232), Color::FromBytes(255, 159, 0), Color::FromBytes(232, 72, 216),
        Color::FromBytes(255, 255, 255), Color::FromBytes(0, 255, 0)};
    return position >= 1 && size_t(position) <= std::size(kColors) ? kColors[position - 1] : Color();
}

SharedSpritesHolder_R28::TEAM_COLOR SharedSpritesHolder_R28::GetInvasionCircleCityColorEnum(int position)
{
    return position >= 2 && position <= 4 ? TEAM_COLOR(position - 1) : TEAM_COLOR::CYAN;
}

Ptr<Sprite> SharedSpritesHolder_R28::GetSlotStickSprite(int position) const
{
    const std::array<Ptr<Sprite>, 4> sticks = {CyanStickSlot, OrangeStickSlot, MagentaStickSlot, WhiteStickSlot};
    return sticks[size_t(GetInvasionCircleCityColorEnum(position))];
}

// ---- Cities

Ptr<Sprite> SharedSpritesHolder_R28::GetPictureOf(const InvasionMapLayoutData_R28& city, int position) const
{
    switch (city.Type) {
    case InvasionMapCityType::HQ: return GetInvasionCityHQ(position);
    case InvasionMapCityType::City: return GetInvasionCity(city.ImageID);
    case InvasionMapCityType::Neutral: return GetInvasionNeutralCity(city.ImageID);
    default: return nullptr;
    }
}

Ptr<Sprite> SharedSpritesHolder_R28::GetMask(int mapType) const
{
    return At(List<Ptr<Sprite>>{Mask_1_Team, Mask_2_Team_Left, Mask_2_Team_Right}, mapType - 1);
}

Ptr<Sprite> SharedSpritesHolder_R28::GetInvasionBubble(std::string_view name) const
{
    static constexpr std::string_view kNames[] = {"Empty_City", "Empty_Node", "Ping", "End_1", "End_2", "End_3", "End_4", "Lost_1",
        "Lost_2", "Lost_3", "Win_1", "Win_2", "Win_3", "Battling_3", "Battling_4", "Battling_5", "Battling_6", "Final_Node_1_2",
        "Final_Node_1_3", "Final_Node_1_4", "Final_Node_2_1", "Final_Node_2_3", "Final_Node_2_4", "Final_Node_3_1", "Final_Node_3_2",
        "Final_Node_3_4", "Lost_4", "Win_4"};
    const auto* const found = std::ranges::find(kNames, name);
    return found == std::end(kNames) ? nullptr : At(Invasion_Bubble, int(found - kNames));
}
