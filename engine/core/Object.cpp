/*
 * Gives each object a slot and the slot's present generation, and raises that generation when the
 * object retires, so that every id and Ref handed out before stops matching. Freed slots are used
 * again.
 */
#include "engine/core/Object.h"

#include <cassert>
#include <string>
#include <vector>

#include "engine/core/Reflect.h"

namespace engine {

constinit const uint32_t* detail::generations = nullptr;

namespace {
struct ObjectSlots {
    std::vector<uint32_t> generations;
    std::vector<uint32_t> free;
};
ObjectSlots& Slots() {
    static ObjectSlots* slots = new ObjectSlots;  // outlives every static object
    return *slots;
}
}  // namespace

AbsentReference::AbsentReference(const char* type)
    : std::runtime_error(std::string("an absent reference was used (") + type + ")") {}
void ThrowAbsent(const char* type) { throw AbsentReference(type); }

Object::Object() {
    ObjectSlots& slots = Slots();
    if (slots.free.empty()) {
        id.slot = uint32_t(slots.generations.size());
        slots.generations.push_back(1);
        // Growing may have moved the array, so the pointer that IsAlive() reads must follow.
        detail::generations = slots.generations.data();
    } else {
        id.slot = slots.free.back();
        slots.free.pop_back();
    }
    id.generation = slots.generations[id.slot];
}

void Object::Retire() {
    // The destructor retires again; without this test the slot would be freed twice.
    if (!Alive()) return;
    ObjectSlots& slots = Slots();
    // Generation 0 means "no object", so a wrapped counter goes on at 1.
    if (++slots.generations[id.slot] == 0) slots.generations[id.slot] = 1;
    slots.free.push_back(id.slot);
}

Object::~Object() { Retire(); }

std::string Object::Describe() const { return classInfo ? classInfo->shortName : "object"; }

}  // namespace engine
