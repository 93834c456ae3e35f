#pragma once
#include "engine/core/Value.h"

// A place in the values of a server message. It begins at the first one behind type and error code; copies move alone.
// A message without any shows its error code instead, so a handler tests the kind of what it reads.
class MessageCursor {
public:
    MessageCursor() = default;
    MessageCursor(Value list, int place) : m_list(std::move(list)), m_place(place) {}

    const Value& Current() const // null behind the end
    {
        static const Value none;
        return m_list.IsList() && m_place >= 0 && m_place < int(m_list.size()) ? m_list[m_place] : none;
    }
    bool MoveNext()
    {
        m_place++;
        return m_list.IsList() && m_place < int(m_list.size());
    }

private:
    Value m_list;
    int m_place = 0;
};
