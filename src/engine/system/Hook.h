#pragma once
#include <vector>

// A list of plain functions that the engine calls when something happens; none is ever removed. Add always answers true, so that
// it can initialise a static variable:
//     static const bool hooked = App::onPause.Add(SaveOnPause);
template <class... A>
class Hook {
public:
    bool Add(void (*call)(A...))
    {
        m_calls.push_back(call);
        return true;
    }
    void operator()(A... a) const
    {
        for (auto call : m_calls) call(a...);
    }

private:
    std::vector<void (*)(A...)> m_calls;
};
