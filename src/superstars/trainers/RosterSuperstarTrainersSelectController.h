#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class EntouragePreview;
class Material;
class RosterSuperstarTrainerTileController;
class RosterSuperstarTrainersController;
class ScrollerController;
class ScrollerDataBase;
class ScrollerTileCellView;
class SortTypeTileScript;
class Text;
class TrainerTileData;

// Lists who could fill a place in an entourage: whoever stands there, those who are free, those who train others, and superstars
// who can be won from a loot event. The pick goes back to the place's tile, which shows it until the player sets it.
class RosterSuperstarTrainersSelectController : public UIScreen {
    COMPONENT(RosterSuperstarTrainersSelectController, UIScreen)
public:
    static constexpr char PREFAB_NAME[] = "frontEnd_ss_trainers_select";
    static constexpr char ON_BOARDING_BLOCK_ID[] = "Trainer_Set";
    ENUM_IN_CLASS(FilterType, All = 0, Move_Generate, Move_Destroy, Move_Damage, Move_Charge, Gem_Modifier, Gem_Defense, Gem_Damage, Count)

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    void OnClickFilter(); // the next one
    void OnClickFilterDropdownOpen();
    void OnClickSortType(int filter);
    void OnClickOrder();

    static void ResetFilter();
    static bool IsBuffAvailable(const WrestlerItem& trainer, FilterType filter);
    // For tutorials: the button of the first listed one of these groups, "id:id", and who it is.
    Ref<SceneObject> GetOnBoardingTrainerTarget(std::string_view target, std::string& name) const;

    // Parts of the template
    Ref<ScrollerController> trainerScrollerController;
    Ref<SceneObject> tilePrefab, goEmptyText, goSortDropdownRoot, prefabSortButton;
    Ref<Text> popupTitle, mFilterTypeText;
    Ref<Transform> trsSortOrder;
    Ref<UITweenController> SortDropdown_Show, SortDropdown_Hide, FilterRefresh_Hide, FilterRefresh_Show;
    Ref<EntouragePreview> preview;

private:
    using Row = Ptr<TrainerTileData>;
    using Rows = List<Row>;

    void ShowCandidates();
    void AddOwned(Rows& rows);
    void AddFromLoot(Rows& rows);
    static Rows InOrder(const Rows& rows);
    static void BringForward(Rows& rows, std::string_view groupID);
    void PopulateTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    void OnClickTrainerTile(Row row);
    void OnClickGetInLoot(Row row);
    void Pick();
    Routine PickWhenOnTop();

    void MakeFilterButtons();
    void SetDropdown(bool isOpen);
    void RefreshFilter();

    static inline FilterType mFilterType = FilterType::All; // these two stay until the game ends
    static inline bool mReverseSort = false;

    Ptr<WrestlerItem> mWrestler, mTrainer; // whose place is filled, and who was there
    EntourageKind selectEntourageType = EntourageKind(0);
    Ref<RosterSuperstarTrainerTileController> trainerTile;
    Ref<RosterSuperstarTrainersController> trainerController;
    List<Ref<SortTypeTileScript>> m_filterButtons;
    Row selectedTile; // being picked
    Ptr<Material> mMatGrayscale;
    bool mSortDropDown_Open = false;
};
