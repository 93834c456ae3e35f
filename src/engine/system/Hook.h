#pragma once
#include <vector>

// Plain functions of the engine that want to hear of something. Static objects may add theirs:
//     static const bool hung = App::onPause.Add(SaveOnPause);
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
