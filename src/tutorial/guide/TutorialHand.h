#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class PZGameGridCellUI_R50;

// A hand that slides over cells of the board, fades, and slides again: back, or once more the same way.
class TutorialHand : public Component {
    COMPONENT(TutorialHand, Component)
public:
    void Setup(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyAllowTappingOnFirstGridCell);
    void SetVisible(bool visible); // not before the gems have come to rest
    void Reset();                  // from the first cell of its way on

    void OnCreated() override;
    void OnFrame() override;

    float ACCELERATION = 600, MAX_VELOCITY = 240; // units of the canvas
    float FADE_SPEED = 4;                         // of the whole in a second
    Ptr<AudioClip> HandShowSoundOnce;

private:
    Vector2 PlaceOf(int cell) const;
    bool IsOnWay() const { return m_next >= 0 && m_next < m_cells.Count(); }

    Ref<Image> m_image;
    List<Ref<PZGameGridCellUI_R50>> m_cells;
    int m_next = 0, m_direction = 1;
    bool m_isOneWay = false, m_isWanted = false;
    float m_alpha = 0, m_velocity = 0;
    Vector2 m_place;
};
