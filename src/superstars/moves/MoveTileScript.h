#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AbilityState;
class AudioClip;
class Image;
class Text;

// What a move's card is for; its user or its template says so before filling it.
ENUM(MoveCardType, Equip = 0, Innate, DisplayOnly, BattleCard, Manage, PrepDisplay)

// The card of one move: of a superstar, of a table's row, or of a running battle.
class MoveTileScript : public Component, public PointerEnterHandler, public PointerExitHandler {
    COMPONENT(MoveTileScript, Component)
public:
    using OnClickDelegate = Callback<Ref<MoveTileScript>>;

    void Populate(const Ptr<AbilityItem>& move, int slot = -1);
    void Populate(const Ptr<AbilityData>& row, int slot = -1);
    void Populate(const Ptr<AbilityState>& battleMove, int slot);
    void Clear(int slot = -1); // a place without a move
    void LoadCardSprites(const AbilityData& row);
    void RefreshOverlay();

    void ShowLevel(bool shown, int level);
    void ShowLevelMax(bool shown);
    void ShowUpgradeReady(bool shown);
    void SetLockedGroup(bool locked);
    void SetLockedText(const std::string& text);
    void SetSelectedStatus(bool selected); // of a card in a battle
    void SetOnClickCallback(OnClickDelegate callback) { OnClickRefresh = std::move(callback); }

    void EquipCard(int slot);
    void UnequipCard(int slot);
    void StartLevelupVfx(int level, int maxLevel);
    void LevelMaxMessageEnd() {}

    static int CostFor(const WrestlerItem& wrestler, const AbilityItem& move); // with what lowers it
    static Ptr<PosterData> FindPosterToSkillUpThisCard(const AbilityItem& move);
    static List<Ptr<PosterData>> FindLowPostersToSwap(const PosterData& target);

    void OnClickTile();
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

    Ptr<WrestlerItem> Wrestler; // whose move it is; may be none
    MoveCardType CardType = MoveCardType::Equip;
    Ptr<AbilityItem> AItem;
    Ptr<AbilityData> AData;
    Ptr<AbilityState> Ability;
    int Slot = -1;

    Ref<Image> MoveImage, MoveIcon, CardFrame, mAbilityIcon;
    Ref<Text> MoveName, MoveNumber, MoveLockedText, MoveLevelText;
    Ref<SceneObject> LockedGroup, UpgradeAvailableGroup, MoveLevelObj, MaxLevelBannerObj;
    Ref<SceneObject> LockAchievedGroup, LockLearnedGroup, EquippedGroup, UnEquippedGroup; // what may be put on
    Ref<Text> EquippedSlot;
    Ref<SceneObject> BattleReadyGroup, BattleCardSelectedGroup, NotAvailableGroup; // in battles
    List<Ref<SceneObject>> HighlightObjs;
    Ref<SceneObject> LevelupVfxTemplate, LevelupVfxRoot;
    Ptr<AudioClip> clickSound;
    OnClickDelegate OnPointerEnterCallback, OnPointerExitCallback, OnClickRefresh;

private:
    void ShowCost(int cost);
    void RefreshBattleCard();
    void RefreshEquip();
    void RefreshInnate();
};
