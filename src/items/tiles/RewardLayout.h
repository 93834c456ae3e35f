#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class RewardEntry;
enum class InventoryItemType : int;

// Tiles of these kinds are drawn in another size.
class RewardLayoutScale {
public:
    RECORD(RewardLayoutScale)
    Vector2 scale{1, 1};
    List<InventoryItemType> itemsType;
};

// Places for a handful of rewards. With a container, all go into it.
class RewardLayout : public Component {
    COMPONENT(RewardLayout, Component)
public:
    int length() const { return parents.Count(); }
    Ref<SceneObject> GetParent(int index) const; // none behind the last place
    bool IsMatch(int rewards) const { return grContainer || parents.Count() >= rewards; }
    // Reward texts such as "SoftCurrency:500". With a template, each place gets a copy of it instead.
    void Populate(const List<std::string>& rewards, const Ref<SceneObject>& prefab = nullptr);
    void DestroyChildren();
    void SetActive(bool active) { GetObject().SetActive(active); }

private:
    Ref<SceneObject> MakeTile(const Ref<SceneObject>& parent, const std::string& reward);
    void ApplyScale(SceneObject& tile, const RewardEntry& reward) const;
    static void OnClick(const RewardEntry& reward);

    List<Ref<SceneObject>> parents;
    Ref<SceneObject> grContainer;
    List<RewardLayoutScale> scaleDatas;
};

// Several layouts, of which it shows the first one with room enough:
//
//     rewardLayoutAuto->Populate(task.rewards);
class RewardLayoutAuto : public Component {
    COMPONENT(RewardLayoutAuto, Component)
public:
    Ref<RewardLayout> GetLayout(int rewards); // none, and no change, when all are too small
    void Populate(const List<std::string>& rewards, const Ref<SceneObject>& prefab = nullptr);
    void OnCreated() override;

private:
    List<Ref<RewardLayout>> layouts;
};
