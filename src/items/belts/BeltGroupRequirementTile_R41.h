#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

#include <string>

class BeltRuneDetailTile_R39;
class Text;

// Who may wear a belt that a reward brings, in a line. What is still open names its ways on a tap.
class BeltGroupRequirementTile_R41 : public Component {
    COMPONENT(BeltGroupRequirementTile_R41, Component)
public:
    static constexpr char DEFAULT_STARS[] = "default_3_stars";                            // the stars that its rarity asks for
    static std::string Describe(const std::string& id, const std::string& rarityId = {}); // empty for an unknown group

    void Populate(bool isRandom, const std::string& id, const List<std::string>& requirements,
        const Ref<BeltRuneDetailTile_R39>& detailTile, const std::string& rarityId);
    void OnTapTooltip();

    Ref<SceneObject> infoBtn;
    Ref<Text> requireText;

private:
    List<std::string> infos; // ids of the ways
    Ref<BeltRuneDetailTile_R39> mBeltRuneDetailTile;
};
