#pragma once
#include "engine/core/Routine.h"
#include "ui/lists/MultiViewScrollerController.h"

class ChatEntryInfo;
class CanvasGroup;
class UITweenController;

// A line of a faction's chat or log as a row. Its kind decides which template shows it.
class FactionMessageTileData : public MultiViewScrollerData {
public:
    static constexpr int IS_NEW_THRESHOLD = 3; // s for which a line comes with an animation

    explicit FactionMessageTileData(const Ptr<ChatEntryInfo>& entry);
    std::string GetPrefabName() const override;
    std::string RoleInBrackets() const; // " [Officer]" for members, else nothing

    const Ptr<ChatEntryInfo> chatInfo;
    bool isNew;
};

// The base of all tiles for such rows. New lines appear one after another.
class FactionMessageTileControllerBase : public Component {
    COMPONENT(FactionMessageTileControllerBase, Component)
public:
    void Populate(const Ptr<FactionMessageTileData>& row);
    Routine PlayRemoveTween(); // until the line has gone, or its tile is needed elsewhere
    const Ptr<FactionMessageTileData>& Row() const { return data; }

    void OnFrame() override;

protected:
    virtual void PopulateImpl() = 0;
    virtual void UpdateImpl() = 0; // once a second: the age

    Ptr<FactionMessageTileData> data;

private:
    Ref<UITweenController> showTween, removeTween;
    Ref<CanvasGroup> face; // may be none
    float m_age = 0;
};
