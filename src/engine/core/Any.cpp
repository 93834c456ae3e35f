#include "engine/core/Any.h"

Any::Any(const void* value, void (*destroy)(const void*), const std::type_info& type) : m_value(value, destroy), m_type(&type) {}
