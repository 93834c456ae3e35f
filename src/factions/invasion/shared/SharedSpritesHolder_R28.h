#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Sprite;
class InvasionMapLayoutData_R28;

// The pictures, effects and colours that the screens of invasions share.
//
//     imgButton->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(city->team_position_rotate()));
//
// Positions are those of the map as the player sees it: 1 is his own team, 2 and 3 are the others, 4 is nobody's land. Values come
// from tables and servers: outside a list there is no picture and no effect.
class SharedSpritesHolder_R28 : public Component {
    COMPONENT(SharedSpritesHolder_R28, Component)
public:
    ENUM_IN_CLASS(TEAM_COLOR, CYAN = 0, ORANGE, MAGENTA, WHITE)

    static Ref<SharedSpritesHolder_R28> Instance(); // made on first use

    // ---- Teams. 5 stands for a team of another faction, and for a city that the player defends.
    static Color GetInvasionCircleCityColor(int position);
    static TEAM_COLOR GetInvasionCircleCityColorEnum(int position);
    Ptr<Sprite> GetSlotStickSprite(int position) const;
    Ptr<Sprite> GetInvasionRank(int rank) const { return At(InvasionRank, rank - 1); } // 1 is the first

    // ---- Cities, by the images of their rows in the layout
    Ptr<Sprite> GetInvasionCity(int image) const { return At(InvasionCity, image); }
    Ptr<Sprite> GetInvasionNeutralCity(int image) const { return At(InvasionNeutralCity, image); }
    Ptr<Sprite> GetInvasionCityHQ(int position) const { return At(InvasionCityHQ, position - 1); }
    Ptr<Sprite> GetPictureOf(const InvasionMapLayoutData_R28& city, int position) const; // as it stands on the map
    Ptr<Sprite> GetInvasionCircleCity(int multiplierImage) const { return At(InvasionCircleCity, multiplierImage); }
    Ptr<Sprite> GetInvasionCircleHQ(int position) const { return At(InvasionCircleHQ, position - 1); }
    Ptr<Sprite> GetMask(int mapType) const;                     // 1: one team is there, 2 and 3: the right or the left one is missing
    Ptr<Sprite> GetInvasionBubble(std::string_view name) const; // "Battling_4"

    // ---- Effects. Those without a position belong to the city in the middle, which has two places for them.
    Ref<SceneObject> GetTapCityEffect(int position) const { return At(TapCityEffect, position - 1); }
    Ref<SceneObject> GetTapCityEffectLow(int position) const { return At(TapCityEffectLow, position - 1); }
    Ref<SceneObject> GetCanBattleCityEffect(int position) const { return At(CanBattleCityEffect, position - 1); }
    Ref<SceneObject> GetCanBattleCityEffectLow(int position) const { return At(CanBattleCityEffectLow, position - 1); }
    const List<Ref<SceneObject>>& GetTapSNeutralEffect() const { return TapSNeutralEffect; }
    const List<Ref<SceneObject>>& GetCanBattleSNeutralEffect() const { return CanBattleSNeutralEffect; }

    void OnCreated() override;
    void OnDestroyed() override;

    List<Ptr<Sprite>> InvasionCircleCity, InvasionCircleHQ, InvasionCityHQ, InvasionCity, InvasionNeutralCity, InvasionRank,
        Invasion_Bubble;
    Ptr<Sprite> CityLayoutEmtySlot, WhiteStickSlot, GrayStickSlot, CyanStickSlot, OrangeStickSlot, MagentaStickSlot;
    Ptr<Sprite> Mask_1_Team, Mask_2_Team_Left, Mask_2_Team_Right;
    Ptr<Sprite> InvasionPointIcon, Button_Green, Button_Grey, Button_Orange, Button_Red;
    List<Ref<SceneObject>> TapCityEffect, TapCityEffectLow, TapSNeutralEffect, CanBattleCityEffect, CanBattleCityEffectLow,
        CanBattleSNeutralEffect;
    Ref<SceneObject> UnderAttackEffect, UnderContructionEffect, TargetEffect, TargetEffectLow;

private:
    template <class T>
    static T At(const List<T>& list, int place)
    {
        return place >= 0 && place < list.Count() ? list[size_t(place)] : T();
    }
    static inline Ref<SharedSpritesHolder_R28> s_instance; // the one that came last
};
