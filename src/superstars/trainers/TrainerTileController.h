#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "superstars/rows/TrainerData.h"
#include "ui/lists/ScrollerController.h"

class Button;
class Image;
class Material;
class Text;
class WrestlerTileScript;

// A superstar that could stand in an entourage; a row of the list from which one is chosen.
class TrainerTileData : public ScrollerDataBase {
public:
    TrainerTileData(Ptr<WrestlerItem> wrestler, bool isPreview = false);

    void UpdateListTargetSS();
    void UpdateStateAndBuffList(const Ptr<WrestlerItem>& trainee); // none: for whoever comes
    bool HasOnClick() const { return bool(onClick); }
    void OnClick() { onClick(std::static_pointer_cast<TrainerTileData>(shared_from_this())); }

    Ptr<WrestlerItem> wrestler;
    Ptr<SSGroupData> wrestlerGroup;
    Ptr<WrestlerItem> target_ss;          // whose place is filled, on the row of the one who has it
    List<Ptr<WrestlerItem>> listTargetSS; // the player's superstars that he trains
    bool bPreview = false;                // not owned
    std::string LootID;                   // of the event in which he can be won
    float fEffectiveness = 1;             // from 0
    TrainerData::TrainerState state = TrainerData::TrainerState::NoBuff;
    BuffList list; // what he gives the player's superstars
    Callback<Ptr<TrainerTileData>> onClick;

private:
    bool m_hasBuffs = false;
};

// The tile of such a row.
class TrainerTileController : public Component {
    COMPONENT(TrainerTileController, Component)
public:
    static constexpr const char* LOC_AVAILABLE = "!!R45_AVAILABLE_EQUIP_SLOT";

    void Populate(const Ptr<TrainerTileData>& row, const Ptr<Material>& portraitMaterial = nullptr);
    const Ptr<TrainerTileData>& GetTrainerData() const { return m_row; }
    Ref<SceneObject> GetButtonObject() const;
    void UpdateTileColorR45();
    void OnClickTile();

    Ref<SceneObject> WrestlerTilePrefab, WrestlerTileRoot;
    Ref<Text> tSSName, tSSTitle, tBuff, availableValue;
    Ref<SceneObject> AvailableObject, InactiveOverlayObject, GetInLootOverlayObject, NoBuffObject, NoEffectObject, UnavailableObject,
        equipedBeltGroup;
    Ref<Button> btnTile;
    List<Ref<Image>> Images; // tinted by state
    Color colCurrent, colAvailableMax, colAvailableMin, colNoBuffEffect, colInTraining, colGrayout;

private:
    void ShowPortrait(const Ptr<Material>& material);

    Ref<WrestlerTileScript> mTile;
    Ptr<TrainerTileData> m_row;
};
