#pragma once
#include "engine/core/Callback.h"
#include "superstars/model/MentorItemData.h"
#include "ui/lists/MultiViewScrollerController.h"

class Image;
class Material;
class MentorBonusIcon;
class MentorTitle_R49;
class Text;
class WrestlerTileScript;

// Who is still to be won is pale, and a price that nobody can pay now.
Ptr<Material> PaleLook();

// ---- What lists of mentors are made of

// Mentors who bring the same.
class MentorCollectionSectionData {
public:
    explicit MentorCollectionSectionData(Ptr<MentorItemData> first) : ID(first->SectionId), mentorItemData(std::move(first)) {}
    int GetOwnerMentorCount() const;

    const std::string ID;
    const Ptr<MentorItemData> mentorItemData; // names the section
    List<Ptr<MentorItemData>> listMentor;
    bool IsHide = false; // the player has closed it
};

// Those for score first, then those for currencies by name.
struct MentorSectionComparer {
    bool operator()(const Ptr<MentorCollectionSectionData>& a, const Ptr<MentorCollectionSectionData>& b) const;
};

class MentorCollectionSectionRowData : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_mentor_collection_section_row_r49"; }
    Ptr<MentorCollectionSectionData> sectionData;
};
class MentorCollectionRowData : public MultiViewScrollerData {
public:
    static constexpr int kTiles = 2;
    std::string GetPrefabName() const override { return "frontEnd_mentor_collection_row_r49"; }
    // With the calls of their tiles: one has been recruited, one is tapped.
    static List<Ptr<MultiViewScrollerData>> InPairs(
        const List<Ptr<MentorItemData>>& mentors, Callback<> recruited, Callback<const Ref<MentorTitle_R49>&> selected);

    List<Ptr<MentorItemData>> Mentors;
};
class MentorStatRowData_R49 : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_mentor_stat_row_r49"; }
    Ptr<MentorItemData> Mentor;
};

// ---- And what shows them

class MentorCollectionSectionRow_R49 : public Component {
    COMPONENT(MentorCollectionSectionRow_R49, Component)
public:
    void Populate(const Ptr<MentorCollectionSectionData>& section, Callback<Ptr<MentorCollectionSectionData>> tapped);
    void OnTapCollapse() { CollapseCallback(sectionData); }

    Ref<Text> sectionName;
    Ref<MentorBonusIcon> sectionIcon;
    Ref<Transform> arrow; // points up while the section is closed

private:
    Ptr<MentorCollectionSectionData> sectionData;
    Callback<Ptr<MentorCollectionSectionData>> CollapseCallback;
};

class MentorCollectionRow_R49 : public Component {
    COMPONENT(MentorCollectionRow_R49, Component)
public:
    void Populate(
        const List<Ptr<MentorItemData>>& mentors, const Callback<>& recruited, const Callback<const Ref<MentorTitle_R49>&>& selected);
    void UpdateUI();
    void PlayEquipVFX();
    static void InEach(const MultiViewScrollerController& list, void (MentorCollectionRow_R49::*call)());

    List<Ref<MentorTitle_R49>> listMentorTitle;
};

// What a mentor has done so far.
class MentorStatTile_R49 : public Component {
    COMPONENT(MentorStatTile_R49, Component)
public:
    void Populate(const MentorItemData& mentor);

    Ref<WrestlerTileScript> mTile;
    Ref<MentorBonusIcon> scoreIcon;
    Ref<Text> lbBuff, mentorName, averagePerMatch, totalEarned, factionOwned;
    Ref<Image> gemClassIcon;
};
