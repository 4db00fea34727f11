#pragma once
#include "game/Tables/ItemsDataBase.h"

namespace Lumenfold::Database {

/// What menus need to know of a pet that may not be in the house. Its id is the skin, which is also the name of its
/// template.
struct PetInfo {
    std::string Id;
    std::string coat;
    bool IsIap = false;  // sold in the shop; arrives in the VIP box
    /// Clip for the model of the pet in windows. A pet without one is never chosen for the endless road.
    std::string SkeletonData;
    FIELDS(coat, IsIap, SkeletonData)

    std::string Icon() const { return "face_" + coat; }
    std::string IconDelivery() const { return "pet_" + coat; }
};

}  // namespace Lumenfold::Database

using Lumenfold::Database::PetInfo;

class PetsDatabase final : public Lumenfold::Database::ItemsDataBase<PetInfo> {
public:
    void Check(ContentCheck& check) const override;
};
