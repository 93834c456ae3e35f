#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class CanvasRayCaster;
class GachaEventStatus;
class GachaTileData;
class GachaTileScript_r7;
class Image;
class MultiViewScrollerController;
class RectTransform;
class RecyclingList;
class SBGDataResponse;
class SBGGachaTileScript_r29;
class ScrollerDataBase;
class ScrollerTileCellView;
class ScrollView;
struct GachaDetailInfo;

// The list of all loot that the player can open now or soon.
//
//     QueuePush("frontEnd_gacha_main", New<ScreenInfo>(ScreenInfo{{GachaMainController_r7::infoScrolltoGachaID, id}}));
class GachaMainController_r7 : public UIScreen {
    COMPONENT(GachaMainController_r7, UIScreen)
public:
    static constexpr const char* infoGotoByCurrency = "gotoCurrency";   // opens the first event that takes this currency
    static constexpr const char* infoScrolltoGachaID = "ScrollToGacha"; // only without the other

    // What the player can pull from, now or soon; the first in the list of loot first.
    static List<Ptr<GachaEventStatus>> GetAvailableLootEvents(bool skipLimitedTime);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnPhysics() override;
    void OnDestroyed() override;
    void MenuShowFunc() { Populate(); }

    // ---- For links and tutorials

    bool IsPopulated() const { return m_isPopulated; }
    Ref<GachaTileScript_r7> GetGachaTileScript(std::string_view id, bool lowerCase = false) const; // none out of view
    Ref<SceneObject> GetGachaTileObject(std::string_view id, bool lowerCase = false) const;
    Ref<SBGGachaTileScript_r29> GetSBGGachaTileScript(std::string_view id, bool lowerCase = false) const;
    Ptr<GachaTileData> GetGachaTileData(std::string_view eventID) const;
    bool CenteringCell(std::string_view eventID); // brings its tile into view; false when it has none

    // ---- For tiles

    void AddGachaAsViewed(std::string_view id) { gachaViewDict.Set(id, true); }
    void ResetGachaViewed(std::string_view id) { gachaViewDict.Set(id, false); }
    bool IsGachaViewed(std::string_view id) const { return gachaViewDict.Get(id); }
    void SetSBGGachaTileExpire(const Ptr<GachaTileData>& row) { mSBGDataTileExpire = row; } // its box has ended

    void OnClickGachaTile(Ptr<GachaTileData> row);
    void OnClickSBGGachaTile(Ptr<GachaTileData> row);

    // ---- Jumps to the ends of the list

    void JumpUp() { ScrollToPosition(0); }
    void JumpDown();
    void CancelAutoScroll();

    Ref<MultiViewScrollerController> scrollerController;
    Ref<ScrollView> gachaTileParentScrollRect;
    Ref<Image> eventBackground;
    Ref<SceneObject> jumpUpButton, jumpDownButton;
    Ptr<AudioClip> detailsSound;
    Ref<CanvasRayCaster> graphicRaycaster;
    Ref<RectTransform> scrollerRect; // the visible part of the list

private:
    enum class Shown { Unknown, No, Yes };

    void Activate();
    void Deactivate();
    void Populate();
    List<Ptr<GachaEventStatus>> GetEventsToShow();
    void PopulateGachaTile(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    void PopulateSBGGachaTile(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    void OnListScrolled(RecyclingList&, Vector2, float) { UpdateJumpButtons(); }
    void UpdateJumpButtons();
    void ScrollToPosition(float position);
    void AnnounceEndedBox();
    void OnSBGLevelUpHandle(std::string boxID);

    Routine GoTo(Ptr<GachaTileData> row);
    void OnGetGachaDetails(bool success, const Value& reply);

    List<Ptr<GachaTileData>> scrollerData;
    bool m_isPopulated = false;
    bool gachaSelected = false; // a tile was tapped: further taps wait until this screen is on top again
    bool autoScrolling = false; // it holds an input lock meanwhile
    float autoScrollToPos = 0;
    Shown jumpUpShown = Shown::Unknown, jumpDownShown = Shown::Unknown;
    Ptr<GachaTileData> mSBGDataTileExpire;
    Map<std::string, bool> gachaViewDict; // tiles that were in view
    Ptr<GachaDetailInfo> gacha_info;      // of the tapped event
    Ptr<GachaTileData> gacha_data;        // the tapped one, until its details are there
};
