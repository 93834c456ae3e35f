#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossAbilityTileScript_R53;
class BossItem;
class CanvasGroup;
class FBLineupBossInfoController_R53;
class Text;
struct FBRoomData_R53;

// A page in a room of the boss lobby, about the battle that awaits it.
class FBRoomSlide_R53 : public Component {
    COMPONENT(FBRoomSlide_R53, Component)
public:
    virtual void Populate(const Ptr<FBRoomData_R53>&) {}
};

// Who the boss is, and the way to what the player's own superstar is worth against him.
class FBRoomSlideViewMyStat_R53 : public FBRoomSlide_R53 {
    COMPONENT(FBRoomSlideViewMyStat_R53, FBRoomSlide_R53)
public:
    void Populate(const Ptr<FBRoomData_R53>& room) override;
    void UpdateViewMyStatState(bool hasJoined); // pale for who is only looking
    void OnClickViewMyStat();

private:
    Ref<FBLineupBossInfoController_R53> boss;
    Ref<Text> m_BossHP_txt;
    Ref<CanvasGroup> viewMyStatUiEffect;
    Ptr<FBRoomData_R53> selectedRoom;
};

// What the boss does, each turn and now and then. The line-up and the scouts' page show it, too.
class FBRoomSlideBossAbility_R53 : public FBRoomSlide_R53 {
    COMPONENT(FBRoomSlideBossAbility_R53, FBRoomSlide_R53)
public:
    void Populate(const Ptr<FBRoomData_R53>& room) override;
    void Show(const BossItem& boss);

private:
    Ref<BossAbilityTileScript_R53> GetTile(size_t index, bool isEveryTurn);

    List<Ref<BossAbilityTileScript_R53>> tilesUI; // made so far; they move from one part to the other

    // Parts of the template, each with its heading, and where their tiles go
    Ref<SceneObject> m_EveryTurnPart, everyTurnTiles, m_UtilityPart, utilityTiles, tilePrefab;
};

// What the faction's scouts have brought.
class FBRoomSlideScoutingBoost_R53 : public FBRoomSlide_R53 {
    COMPONENT(FBRoomSlideScoutingBoost_R53, FBRoomSlide_R53)
public:
    void Populate(const Ptr<FBRoomData_R53>&) override;

private:
    Ref<SceneObject> m_BoostPart, tilePrefab, nothingScouted;
};
