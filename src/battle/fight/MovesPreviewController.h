#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "superstars/Forward.h"
#include "ui/popups/PopupContentScreen.h"

class AnimatorController;
class Image;
class MoveTileCell;
class MultiViewScrollerController;
class PlayerState;
class RawImage;
class WrestlerFightPreview;
class WrestlerModel;
enum class PlayerType : int;

// Shows a superstar's moves in a small ring of its own, one of them again and again until another is chosen. Pushed as
// "moves_preview_popup" with the superstar as "wrestlerItem".
class MovesPreviewController : public PopupContentScreen {
    COMPONENT(MovesPreviewController, PopupContentScreen)
public:
    static constexpr const char* WRESTLER_ITEM = "wrestlerItem";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnFrame() override;
    void CloseScreen() override;
    void OnMoveTileClicked(const Ptr<MoveTileCell>& cell);

    // ---- What the animators tell
    void ForceTriggerAllWrestlers(const std::string& trigger);
    void OnAnimSequenceCompleted() { mIsAnimSequenceFinished = true; }
    void RefreshState(); // ends what plays

    List<Ref<WrestlerModel>> Wrestlers{{}, {}}; // by side
    List<Ptr<PlayerState>> AllPlayers{{}, {}};

    Ref<MultiViewScrollerController> MoveScroller;
    Color IncreasedColor; // of what the tiles praise
    Ref<RawImage> previewFrame;
    Ref<Image> bgFadeIn;
    Ref<SceneObject> spinLoading;

private:
    Ptr<WrestlerItem> DrawOpponent() const;
    void ListMoves();
    Routine Load();
    Routine Show();
    Routine PlayAgain(double seconds);
    void PlayWrestlerAnims(const std::string& move);

    Ref<WrestlerFightPreview> m_stage;
    Ptr<WrestlerItem> currentWrestler;
    Ptr<AnimatorController> wrestler_animator; // of both
    List<Ptr<AbilityData>> RuntimeAbilityList; // whose clips are loaded: the place is an animator's index, one more a slot
    List<Ptr<MoveTileCell>> mMoveList;
    Ptr<AbilityItem> curAbility;
    RoutineHandle m_loading, CR_Looping;
    bool mButtonActive = true, usingAbility = false, mIsAnimSequenceFinished = false, fidget_state = false;
    float cur_idle_fidget_timer = 0;
};
