#pragma once
#include "campaign/map/TurningMap.h"
#include "engine/core/Event.h"

class Animator;
class ChapterData;
class ChapterProgress_R46;
class Chapter_R46;
class EnforcerSlot;
class FightCard;
class LKPVEProgressionData;
class MapCylinderNodeScript;
class MapNodeClass;
class MapNodeTemplateData;
class Material;
class QuestData;
class Text;
class Texture;
class TourSelectController;

// The campaign's map: the quests of a chapter stand on a ground that the player turns with a finger. There is one map for the
// whole front end; the screen "frontEnd_cylinder" shows it.
//
//     if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) map->Populate(chapter);
//
// A source file for each topic: the headings below are their names.
class MapCylinderController : public TurningMap {
    COMPONENT(MapCylinderController, TurningMap)
public:
    // ---- MapCylinderController: which quests there are, and how far the player has come
    static Ref<MapCylinderController> Instance(); // made when first asked for; none outside the front end
    static bool HasInstance();                    // it has been made
    void ForceStart();                            // once
    void Populate(const Ptr<ChapterData>& chapter);
    void CleanMap();
    static void LoadMapLayoutData(const Ptr<ChapterData>& chapter);
    Ref<SceneObject> GetQuestObject(std::string_view questId) const;
    Ref<MapCylinderNodeScript> GetQuestNode(std::string_view questId) const;
    Ref<MapCylinderNodeScript> GetQuestByName(std::string_view levelNumber) const;
    Ref<MapCylinderNodeScript> GetMapNodeScript(int index) const;
    List<Ref<MapCylinderNodeScript>> GetNextNodes(const MapCylinderNodeScript& node) const;
    Ref<MapCylinderNodeScript> GetNextNode(const MapNodeClass& node) const;
    bool ShowQuestInfo(std::string_view questId); // as a tap on its node; false without one, or while another is chosen
    void UpdateQuestMapNodeUnlockStatus();
    void UpdateQuestMapNodeUnlockStatus_R46(); // by the progress in a server book
    void RefreshMapVisualForAll(bool updateStatus);
    void ShowProgress(); // after a quest was cleared with a ticket
    void UpdateUIForSelectedGender();
    void ReSelectCurrentSelectedQuest(const Ptr<QuestData>& quest); // the player is back from the preparation
    bool IsChapterJoined() const;
    bool QuestSelected() const { return mQuestSelected; } // the quest panel writes it
    void SetQuestSelected(bool selected) { mQuestSelected = selected; }

    // ---- MapMotion: it turns to a quest, and tells which tiles are in view
    RoutineHandle StartCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, float seconds); // 0: as long as the way asks
    RoutineHandle StartCylinderMoveAnimation(std::string_view questId, float seconds);
    RoutineHandle SetCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, Vector3 target, float seconds);
    void StopTurning() override;
    PortraitShowStatus IsQuestNodeVisible(const MapCylinderNodeScript& node) const;
    void PlayQuestClickSound() { PlayMapSound(QuestClickSound); }
    void PlayLineLoopSound(bool on);
    void FixShaders();
    static void FixShader(const Ptr<Material>& material);
    Routine TintMapObjectsCo(Color primary1, Color primary2, Color secondary1, Color secondary2);
    void TintMapObjects(const Color& primary1, const Color& primary2, const Color& secondary1, const Color& secondary2);
    static void TintObjects(SceneObject& object, const Color& material, const Color& sprite);
    static Color SpecColor(const Color& color) { return Lerp(color, Color(0, 0, 0, 0), 0.5f); }
    RoutineHandle PlayResetChapter(); // the chapter begins anew; ends with the presentation
    static bool IsAnimPLaying(const Ref<Animator>& animator, std::string_view state = {});
    void ForcePlayOutAnim() { isForceOut = true; }

    // ---- MapProgression: what the last battle has brought
    Routine FirstTimeClearedPresentation();
    void DebugTriggerFirstClearedFlow() { StartRoutine(FirstTimeClearedPresentation()); }
    Routine UnlockSequenceCheckSequence();
    void CheckUnlockSequence();
    void SimplePopupClosed() { mPopupProgress = false; }
    Routine AutoClickNode();
    bool IsFemaleOnlyBook() const;
    void ShowFactionXPPresentation();

    // ---- MapChapterControls: the buttons beside the map
    void PopulateEnforcer();
    void OnClickEnforcer();
    void PopulateLeaderboard();
    void OnClickLeaderboard();
    void OnOpenLeaderboardPopup();
    void OnOpenLeaderboardPopup_R505();
    void UpdateQuestLockTile();
    void UpdateGrandTourUI();
    void OnJoinChapter(bool success);

    // The panel of the map comes and goes.
    void MenuShowFunc() {}
    void MenuHideFunc();

    void OnFirstFrame() override { ForceStart(); }
    void OnFrame() override;
    void OnDestroyed() override;

    static inline bool QuestMapDirectJumpInProcess = false; // the player comes straight from a battle

    Ptr<ChapterData> CurrentChapter;
    Ptr<FightCard> currentFightCard; // that runs on this chapter
    std::string leagueID;            // of the chapter that was asked for last
    List<Ref<MapCylinderNodeScript>> MapNodeScripts;
    bool LeagueLocked = false, isQuestLocked = false;
    bool IsUnlockFinished = false;
    bool isTicketedEventR46 = false, isPremiumCylinder = false;
    Ptr<Chapter_R46> chapterR46; // in a server book, at the played difficulty
    Ptr<ChapterProgress_R46> chapterProgress;
    List<Ptr<EnforcerSlot>> enforcerSlots;
    bool didJoinChapter = false;
    Ref<TourSelectController> tourSelectController; // from which the map was opened
    bool StartUnlockedWalkline = false;             // the way to the next quest opens in the next frame
    bool FirstTimeClearedPresentationInProgress = false;
    bool DebugPopulateMap = false, DebugForceCleanMap = false, DebugFirstClearedFlow = false; // for developers, as the next three
    std::string DebugQuestNodeIndex, debugUnlockTour, debugUnlockBook;

    // Parts and settings of the template
    Ref<SceneObject> QuestNodePrefab, QuestNodePrefabUniversal, QuestBossNodePrefab, CornerNodePrefab, VipQuestBossNodePrefab,
        VipQuestNodePrefab;
    Ref<SceneObject> PortraitPrefab, PortraitSpawnParent, StarPrefab, StarSpawnParent;
    Ref<SceneObject> QuestClearVFX, QuestUnlockVFX, QuestClickVFX, BossQuestClickVFX, BossQuestUnlockVFX, BossQuestClearVFX;
    float LineWidth = 0.045f, LineSegmentPerMeter = 5;
    Ptr<Material> BaseLineMaterial, WalkLineMaterial;
    Ptr<Texture> bossNodeR46Tex, normalNodeR46Tex;
    Ptr<AudioClip> QuestClearSound, QuestUnlockSound, QuestClickSound, LineLoopSound, SoundResetChapter;
    float TravelSpeed = 1; // seconds that a way takes to open
    Ref<SceneObject> enforcerButton, leaderBoardButton, grandTourIcon;
    Ref<Text> enforcerSlotCountValue, leaderboardRankLbl;
    Ref<SceneObject> resetAnimPanel, goForceOutBtn;
    Ref<Animator> inOutPanelAnim, flareAnim;

private:
    struct UnlockMarkers {
        std::string book, chapter, difficulty, difficultyValue, daily;
    };

    Routine Load(Ptr<ChapterData> chapter);
    void DoPopulate(const Ptr<ChapterData>& chapter);
    static bool IsInView();
    void MakeNodes(MapNodeTemplateData& map, const Ptr<MapThemeData>& theme);
    Ref<SceneObject> NodeTemplateFor(const MapNodeClass& node, const Ptr<MapThemeData>& theme) const;
    void ReturnFocus(bool alsoWhenJoined);
    Ref<MapCylinderNodeScript> FirstQuestNode(bool onlyOpen) const;

    void OnTurned(Component& node) override;
    Routine ResetChapterRoutine();

    Routine FirstTimeClearedPresentationPathes(Ref<MapCylinderNodeScript> node);
    Routine FirstTimeClearedPresentationBoss(Ref<MapCylinderNodeScript> node);
    void EndWalk();
    void EndPresentation();
    Routine UnlockSequence(UnlockMarkers markers);
    Routine UnlockPopupWait(std::string title, std::string body);
    void StartFemaleQuestTutorial();

    bool IsUnlockedAt(int difficulty) const;

    List<Ref<SceneObject>> tintableObjects; // buildings
    bool isStartFuncCalled = false, mapLoaded = false, mQuestSelected = false, LPTriggerDone = false;
    std::string mapAssetBundleName; // while the theme is being downloaded
    RoutineHandle m_load;

    bool isForceOut = false;

    RoutineHandle m_presentation, FirstTimeClearedPresentationCoroutine;
    List<Ref<MapCylinderNodeScript>> m_frozen; // next quests that wait for their way
    bool mPopupProgress = false;
};
