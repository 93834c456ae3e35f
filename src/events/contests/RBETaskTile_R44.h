#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

#include <optional>

class Button;
class Image;
class RBEEventData;
class RBEPointMethodData;
class RBEPointMethodEntry;
class RewardTileScript;
class ScrollerDataBase;
class Sprite;
class Text;

// In place of tasks.
class RBETaskEmpty_R44 : public Component {
    COMPONENT(RBETaskEmpty_R44, Component)
public:
    void Populate(const std::string& title, const std::string& body); // text keys

    Ref<Text> titleText, bodyText;
};

// A way to earn points in a contest: what to do, for how many points, how often still, until when. A tap leads there, or explains it.
class RBETaskTile_R44 : public Component {
    COMPONENT(RBETaskTile_R44, Component)
public:
    void Populate(const Ptr<RBEEventData>& event, const Ptr<RBEPointMethodEntry>& task, int attempts, bool isNew);
    void OnTappedTile();

    void OnFrame() override;

    // "Win 3 matches with ...", with the values coloured.
    static std::string Describe(RBEPointMethodData& task);

    Ref<Text> descriptionText, scoreText, timerVal, attemptVal;
    Ref<Image> scoreIcon, taskImage, taskIconFrame;
    Ref<SceneObject> timerGroup, attemptGroup, completedOverlay, badgeIcon;
    Ref<RewardTileScript> taskItem; // in place of the image, for items
    Ref<Button> taskButton;
    List<Ptr<Sprite>> taskIconSprites; // by ContestPictures::TaskImageType
    float factsHeight = 0;             // that the description leaves to attempts and time, when there are some

private:
    void ShowScore();
    void ShowPicture();
    void ShowItem(const std::string& id);
    void SetDone(bool isDone);
    bool FindWay(); // false when it is closed for now

    Ptr<RBEEventData> mRBEEvent;
    Ptr<RBEPointMethodData> m_task;
    std::string m_link; // empty: a tap explains it
    Countdown m_countdown;
    std::optional<float> m_descriptionBottom; // without facts below it
    bool timeUp = false;                      // was told once; never again for this tile, or ended tasks would rebuild the screen for ever
};

void AddTaskRow(List<Ptr<ScrollerDataBase>>& rows, const Ptr<RBEEventData>& event, const Ptr<RBEPointMethodEntry>& task, bool isNew);
