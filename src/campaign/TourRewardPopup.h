#pragma once
#include "engine/core/Math.h"
#include "ui/stack/UIScreen.h"

class ChapterData;
class GridLayoutGroup;
class Image;
class RewardEntry;

// What the bosses of a book's tours are sure to drop. The caller names the tours: "Book".
class TourRewardPopup : public UIScreen {
    COMPONENT(TourRewardPopup, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate(const List<Ptr<ChapterData>>& chapters);
    void CreateRewardItem(std::string_view chapterId);

    Ref<SceneObject> RewardIconPrefab;
    Ref<GridLayoutGroup> ItemGridRoot;
};

class TourRewardPopupItem : public Component {
    COMPONENT(TourRewardPopupItem, Component)
public:
    void Populate(const RewardEntry& reward, Vector2 size);

    Ref<Image> RewardIcon, ShardFrame;
};
