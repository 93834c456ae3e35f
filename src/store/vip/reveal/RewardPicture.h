#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/scene/SceneObject.h"

class Image;
class RewardEntry;
class Text;

// What a reward looks like in a celebration: belts and runes have tiles of their own, superstars a poster with their names, anything
// else a picture and how many. A component lends its fields for one call; those that its template lacks are left out.
struct RewardPicture {
    const Ref<SceneObject>& item; // holds the usual look
    const Ref<Image>& picture;
    const Ref<Text>& amount;
    const Ref<SceneObject>& shardFrame;
    const Ref<SceneObject>& poster; // holds the look of superstars
    const Ref<Image>& posterPicture;
    const Ref<Text>& name;
    const Ref<Text>& nickname;
    const Ref<SceneObject>& beltRuneParent;
    float beltRuneScale = 1.7f;

    void Show(const Ptr<RewardEntry>& reward) const;
};
