#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"

class Canvas;

class Image;
class ScrollView;
class UITweenController;
class ScreenInfo;
class FactionQoLBenefitData;
class MomentPosterItem;
class RewardEntry;
class WrestlerItem;
struct DailyMissionMilestoneRewardEntry;
struct LaurelRewardEntry;

// A reward of a faction's quest, which the faction's benefits may raise.
struct IToolTipRewardEntry {
    std::string ItemID;
    int Quantity = 0;
};

// The bubble that explains what the player points at. There is one; who shows it next takes it over. What shows tiles is in
// UIToolTipTiles.cpp.
//
//     UIToolTipController::Instance()->Show(&icon->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Auto}, text);
class UIToolTipController : public Component {
    COMPONENT(UIToolTipController, Component)
public:
    // The side of the bubble that points at the target. The last three choose by its place on the screen.
    ENUM_IN_CLASS(TailDirection, Left = 0, Right, Up, Down, AutoLeftRight, AutoUpDown, Auto)

    struct Config {
        TailDirection tailDirection = TailDirection::Down;
        int fixedWidth = -1, fixedHeight = -1;
        float timeout = 0;                        // seconds until it closes by itself; 0: never
        TextAnchor align = TextAnchor::UpperLeft; // only right counts
    };
    struct ShowRewardConfig : Config {
        bool flexible = true; // fewer tiles than columns take less room
        int maxCol = 1;
    };

    static Ref<UIToolTipController> Instance(); // made on the first request
    static bool HasInstance() { return bool(Instance()); }

    // A target is an object or a place in the world. Sorting order -1 is the usual one.
    void Show(
        const Ref<SceneObject>& target, const Config& config, const std::string& text, int sortOrder = -1, const Ptr<Font>& font = nullptr);
    void Show(Vector3 position, const Config& config, const std::string& text, int sortOrder = -1, const Ptr<Font>& font = nullptr);
    // A tooltip from a template, by itself or by its short name.
    void Show(
        const Ref<SceneObject>& target, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder = -1);
    void Show(Vector3 position, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder = -1);
    void Show(const Ref<SceneObject>& target, const Config& config, const std::string& shortName, Ptr<ScreenInfo> info);
    void Show(Vector3 position, const Config& config, const std::string& shortName, Ptr<ScreenInfo> info);
    void ShowFBChatToolTip(
        const Ref<SceneObject>& target, const Config& config, const Ref<SceneObject>& prefab, Ptr<ScreenInfo> info, int sortOrder = -1);

    // Tiles of rewards and benefits.
    void Show(const Ref<SceneObject>& target, const Config& config, const List<Ptr<RewardEntry>>& rewards);
    void Show(const Ref<SceneObject>& target, const Config& config, const List<LaurelRewardEntry>& rewards);
    void Show(const Ref<SceneObject>& target, const Config& config, const List<DailyMissionMilestoneRewardEntry>& rewards);
    void Show(const Ref<SceneObject>& target, const ShowRewardConfig& config, const List<IToolTipRewardEntry>& rewards);
    void Show(const Ref<SceneObject>& target, const Config& config, const List<Ptr<FactionQoLBenefitData>>& benefits,
        const Ptr<RewardEntry>& currency);
    // Within a battle.
    void Show(const Ref<SceneObject>& target, const Config& config, const std::string& header, const std::string& content,
        const List<Ptr<WrestlerItem>>& superstars, bool inRecap);
    void ShowScoreProgressInfo(const Ref<SceneObject>& target, const Config& config, const List<int>& scores, int maxRewardNumber,
        const std::string& iconPath, bool inRecap);
    // Those of the moment posters that are active, and what `nextLevel` more levels would add to the boosts of one.
    void Show(Vector3 position, const Config& config, const std::string& text, const List<Ptr<MomentPosterItem>>& posters,
        const Ptr<WrestlerItem>& superstar, const Ptr<Font>& font = nullptr);
    void Show(Vector3 position, const Config& config, const std::string& text, const Ptr<MomentPosterItem>& poster, int currLevel,
        int nextLevel, const Ptr<Font>& font = nullptr);

    void OnClickClose();
    static void CloseIfOpen();
    bool IsActive() const;
    bool IsActiveTooLtip() const { return IsActive(); }
    void SetActive(bool active);
    void SetSortingOrder(int orderNumber); // -1 changes nothing
    void SetLayoutToolTip(bool isReset);   // without a margin
    void ColorToolTipDown(const Color& color, bool isToolTipDown);
    void ShowBackground(int variant, bool shown); // behind what a template shows
    void SetActiveButtonClose(bool normal, bool trainerList);
    void SetRootPosManually(Vector3 localPosition);
    void SetBodyPosManually(Vector3 localPosition);
    TailDirection tailDirection() const { return _TailDirection; }
    void SetTailDirection(TailDirection direction);
    void ForceStart();

    void OnFirstFrame() override { ForceStart(); }
    void OnFrame() override;

    static constexpr int MAXIMUM_REWARDS_IN_TOOLTIP_ROW = 5;
    bool isStartFuncCalled = false;

private:
    enum class Content { Text, Screen, Items, Superstars, Scores, MomentPosters, MomentBoosts };

    Vector2 GetScreenPoint() const; // of the anchor
    TailDirection Resolve(TailDirection direction) const;
    void Begin(Vector3 position, const Config& config, Content content);
    void SetText(const std::string& words, const Ptr<Font>& font);
    void Finish(const Ref<UITweenController>& tween, int sortOrder);
    Routine UpdatePivot();
    void CleanUp();
    void ShowForBattle(bool inRecap);
    void AddItem(const Ptr<RewardEntry>& reward, int64_t shownAmount);
    template <class Entry>
    void ShowItems(const Ref<SceneObject>& target, const Config& config, const List<Entry>& rewards);
    void SetColumns(int columns);
    void RemoveContent();
    void ShowMomentPosterButtons(bool shown);
    void SetPadding(float left, float right, float top, float bottom);

    Ref<UITweenController> showTween, hideTween, showItemsTween, hideItemsTween, showMomentTween, hideMomentTween;
    Ref<Text> text;
    Ref<Transform> root; // the anchor
    Ref<SceneObject> body;
    Ref<RectTransform> tailTransform;
    Ref<VerticalLayoutGroup> bodyLayout;
    List<Ref<SceneObject>> BG_Trainer;
    Ref<Image> BG_Arrow;
    Ref<SceneObject> ItemsBody;
    Ref<GridLayoutGroup> gridRewardR46; // of the reward tiles
    Ref<SceneObject> pfbItemTile, pfbItemFactionTile, pfbRewardTileR46, pfbWrestler, momenPosterTemplate, boostTemplate;
    Ref<SceneObject> wrestlerLayout;
    Ref<Text> boldText, grayText;
    Ref<SceneObject> separateLine, stipulationProgressInfo;
    Ref<SceneObject> stipulationProgressRowTemplate;
    Ref<SceneObject> m_CloseButton, m_CloseButtonForTrainerListHigherThan4, m_CloseButtonForBoostedWrestlerList_R57;
    Ref<Transform> momenPosterListParent, boostListParent;
    Ref<ScrollView> momenPosterListScrollRect; // the window onto the posters
    Ref<ScrollView> boostListScrollRect;       // that onto the boosts
    Ref<Text> levelUpTextR57;
    Ref<Canvas> thisCanvas;

    TailDirection _TailDirection = TailDirection::Down;
    Ref<SceneObject> screen; // from a template
    float timeoutRemain = 0;
    int origFontSize = 20;
    bool setPrefWidth = false; // long texts wrap
    int initialSortOrder = -1;
    struct { // as the template has it
        GridLayoutGroup::Constraint constraint{};
        int constraintCount = 0;
        Vector2 cellSize;
    } contraintDataCache;
};
