#pragma once
// Lays clips over each other and writes the result into a model's pose, into child entities and into
// described fields.

#include <unordered_map>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/scene/Entity.h"

namespace engine {

class ModelRenderer;

class PoseMix {
public:
    /// Sets where the clips' parts are looked for: in the nearest model on `root` or below it, then among the entities
    /// below.
    void Bind(Entity& root);
    Ref<ModelRenderer> Model() const { return model; }

    void Begin();
    /// `whole`: parts that the clip does not mention go to rest; otherwise they stay as they are.
    void Add(const AnimationClip& clip, float time, float weight, bool whole);
    /// Applies the mix. Entities move at once. A model waits until its pose is needed, because it is drawn or asked for
    /// a place: it then calls `writeLater`, which must call Write(). Without `writeLater` it is posed at once.
    void End(const Callback<>& writeLater);
    void Write();

private:
    struct Part {  // one node of the model, or one entity
        int node = -1;
        Ref<Entity> entity;
        Vec3 restPosition{0}, restScale{1};
        Quat restRotation = NO_TURN;
        Vec3 move{0}, turn{0}, grow{1};
        bool touched = false, written = false;
    };
    struct FieldTarget {
        Ref<Component> component;
        const Field* field = nullptr;
    };
    struct Layer {
        Ref<const AnimationClip> clip;
        float time = 0, weight = 1;
        bool whole = true;
    };
    void FindParts(const AnimationClip& clip);
    int FindPart(const std::string& name);
    const std::vector<FieldTarget>& FieldsOf(const AnimationClip& clip);
    void Lay(const Layer& layer);
    static void WriteField(const FieldTarget& target, Vec4 value);

    Ref<Entity> root;
    Ref<ModelRenderer> model;
    std::vector<Part> parts;
    // For each number of a node name, the index in `parts`. It is a list and not a map, because a map would allocate
    // when a clip plays for the first time.
    static constexpr int NOT_SOUGHT = -2, MISSING = -1;
    std::vector<int> partOf;
    std::unordered_map<ObjectId, std::vector<FieldTarget>> fields;  // for each clip, the targets of its tracks
    std::vector<Layer> added,
        layers;  // `added`: those of this frame so far; `layers`: those of the last complete frame
    bool movesEntities = false;
};

}  // namespace engine
