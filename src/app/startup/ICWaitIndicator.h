#pragma once
#include "engine/scene/Component.h"

// The ring that turns while the game waits. Shows are counted; each needs its hide.
class ICWaitIndicator : public Component {
    COMPONENT(ICWaitIndicator, Component)
public:
    static Ref<ICWaitIndicator> Instance();
    static bool HasInstance();

    void Show(); // locks the input, too
    void ShowInstant(bool lockInput);
    void ShowWithoutInputlock();
    void Hide(bool unlockInput = true);
    void HideWithoutInputlock();
    bool Shown() const { return mShownCounter > 0; }

    // Shows the ring for as long as the scope lasts, if there is one.
    class Hold {
    public:
        explicit Hold(bool locksInput = true) : m_locksInput(locksInput)
        {
            if (!HasInstance()) return;
            m_ring = Instance();
            locksInput ? m_ring->Show() : m_ring->ShowInstant(false);
        }
        Hold(const Hold&) = delete;
        ~Hold()
        {
            if (m_ring) m_ring->Hide(m_locksInput);
        }

    private:
        Ref<ICWaitIndicator> m_ring;
        bool m_locksInput;
    };

    bool ShownDarkPanel = false;
    int mShownCounter = 0;
};
