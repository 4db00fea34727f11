#pragma once
#include "game/Tables/ItemsDataBase.h"

namespace Lumenfold::Database {

/// What menus know of a pet that may not be in the house. Its id is the skin's, and names its template.
struct PetInfo {
    std::string Id;
    std::string coat;
    bool IsIap = false;  // sold in the shop; arrives in the VIP box
    /// The clip of its live figure. Without one it never comes along the road without end.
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
