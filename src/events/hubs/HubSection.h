#pragma once
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "engine/scene/Instantiate.h"
#include "events/hubs/EventBase_R46.h"

class FlexibleSubSection;

// One kind of thing in a hub: a heading with a tile for each that is on. A tile that is over leaves, and with the last one the section.
//
//     Empty();
//     for (const Ptr<ChapterData>& tour : tours) AddTile<EventsTourItem>(eventsTourItemPrefab)->Init(tour);
//     ShowIfFilled();
class HubSection : public Component {
    COMPONENT(HubSection, Component)
public:
    bool IsEmpty() const { return m_tiles.empty(); }
    bool IsLocked() const;        // all that it has
    virtual void OnFocusScreen(); // the hub is on top again
    virtual void PostTween();     // the hub stands still

    Event<> onTileLeft;

    Ref<SceneObject> content;           // holds the tiles
    Ref<FlexibleSubSection> subSection; // lays them out, where they are all of a size

protected:
    template <class Tile>
    Ref<Tile> AddTile(const Ref<SceneObject>& prefab)
    {
        const Ref<Tile> tile = Instantiate(prefab, content)->template GetComponent<Tile>();
        Add(tile);
        return tile;
    }
    void Empty();
    void ShowIfFilled();
    template <class Tile>
    bool Enter(std::string_view bookID, void (Tile::*open)()) // false when there is no such book
    {
        for (const Ref<EventBase_R46>& tile : m_tiles) {
            const Ref<Tile> book = tile->GetComponent<Tile>();
            if (!book || !book->IsBookID(bookID)) continue;
            (book.get()->*open)();
            return true;
        }
        return false;
    }

    List<Ref<EventBase_R46>> m_tiles;

private:
    void Add(const Ref<EventBase_R46>& tile);
    void OnItemHidden(const Ref<EventBase_R46>& tile);
};
