/*
 * Mixes the clips of one frame into offsets from rest and writes them to model nodes or, where the
 * model has no such node, to entities. A frame runs through Begin(), one Add() per clip and End(),
 * which either writes at once or hands the writing to the model. The order of the Add() calls
 * matters, because each clip is laid over the result of those before it. Component fields take
 * another path: Add() sets them directly, without mixing.
 */
#include "engine/animation/PoseMix.h"

#include <algorithm>
#include <cmath>

#include "engine/render/ModelRenderer.h"

namespace engine {

// What was found for the previous root is dropped together, since the entries of `partOf` are
// indices into `parts`.
void PoseMix::Bind(Entity& newRoot) {
    root = &newRoot;
    model = newRoot.GetInChildren<ModelRenderer>(true);
    parts.clear();
    partOf.clear();
    fields.clear();
    layers.clear();
    for (std::vector<Layer>* list : {&added, &layers}) list->reserve(4);  // room for the usual number of clips
}

// A model node wins over an entity of the same name. For an entity the present transform is kept
// as its rest, to which later offsets are applied.
int PoseMix::FindPart(const std::string& name) {
    Part part;
    if (model) part.node = model->FindNode(name);
    if (part.node < 0) {
        part.entity = name.empty() || name == root->name ? root : root->FindDeep(name);
        if (!part.entity) return MISSING;
        part.restPosition = part.entity->LocalPosition();
        part.restRotation = part.entity->LocalRotation();
        part.restScale = part.entity->LocalScale();
        movesEntities = true;
    }
    parts.push_back(part);
    return int(parts.size()) - 1;
}

void PoseMix::FindParts(const AnimationClip& clip) {
    // Node names are numbered across all clips, so clips that move the same node share one part.
    // The table grows when more names have become known. A failed search is stored as MISSING and
    // not repeated.
    if (partOf.size() < AnimationClip::CountNodeNames()) {
        partOf.resize(AnimationClip::CountNodeNames(), NOT_SOUGHT);
        parts.reserve(partOf.size());
    }
    for (size_t i = 0; i < clip.nodeNumbers.size(); ++i)
        if (const int number = clip.nodeNumbers[i]; number >= 0 && partOf[size_t(number)] == NOT_SOUGHT)
            partOf[size_t(number)] = FindPart(clip.tracks[i].node);
}

const std::vector<PoseMix::FieldTarget>& PoseMix::FieldsOf(const AnimationClip& clip) {
    const auto [place, isNew] = fields.try_emplace(clip.Id());
    std::vector<FieldTarget>& found = place->second;
    if (!isNew) return found;
    for (const AnimationTrack& track : clip.tracks) {
        // Every track gets an entry, even an empty one, so that the indices match those of
        // `clip.tracks`.
        found.emplace_back();
        if (track.channel != AnimationTrack::Channel::Field) continue;
        // The text before the dot names the component class and the rest its field: "Lamp.power"
        // would seek `power` in a `Lamp`.
        const size_t dot = track.field.find('.');
        const Ref<Entity> owner = track.node.empty() || track.node == root->name ? root : root->FindDeep(track.node);
        for (Component* component : owner ? owner->Components() : std::vector<Component*>())
            if (component->Class() && component->Class()->shortName == track.field.substr(0, dot))
                found.back() = {component, component->Class()->FindField(track.field.substr(dot + 1))};
    }
    return found;
}

void PoseMix::Begin() { added.clear(); }

void PoseMix::Add(const AnimationClip& clip, float time, float weight, bool whole) {
    if (weight <= 0) return;
    // The parts of a clip that played in the last frame are known.
    const auto isClip = [&](const Layer& layer) { return layer.clip.Id() == clip.Id(); };
    if (std::none_of(layers.begin(), layers.end(), isClip)) FindParts(clip);
    added.push_back({&clip, time, weight, whole});
    // Fields are not blended: a clip sets them only from half weight on. If two clips have exactly
    // 0.5, the one added later wins.
    if (!clip.hasFields || weight < 0.5f) return;
    const std::vector<FieldTarget>& targets = FieldsOf(clip);
    for (size_t i = 0; i < clip.tracks.size(); ++i)
        if (targets[i].field) WriteField(targets[i], clip.tracks[i].At(time, clip.length, clip.loop));
}

void PoseMix::End(const Callback<>& writeLater) {
    // The swap keeps the memory of both lists for the next frame, and `layers` stays readable
    // until the next End().
    std::swap(added, layers);
    // Only a pure model pose may wait; once a part is an entity, everything is written here.
    if (movesEntities || !writeLater)
        Write();
    else if (model)
        model->PoseLater(writeLater);
}

void PoseMix::Lay(const Layer& layer) {
    if (!layer.clip) return;
    const float weight = layer.weight;
    if (layer.whole && weight < 1) {  // fade all parts towards rest; the parts that the clip moves are added below
        for (Part& part : parts) {
            part.move *= 1 - weight;
            part.turn *= 1 - weight;
            part.grow = Blend(part.grow, Vec3(1), weight);
        }
    } else if (layer.whole) {
        for (Part& part : parts) part.move = part.turn = Vec3(0), part.grow = Vec3(1);
    }
    // `nodeNumbers` runs parallel to `tracks`, so one index serves both.
    for (size_t i = 0; i < layer.clip->nodeNumbers.size(); ++i) {
        const int number = layer.clip->nodeNumbers[i], found = number < 0 ? MISSING : partOf[size_t(number)];
        if (found < 0) continue;
        const AnimationTrack& track = layer.clip->tracks[i];
        Part& part = parts[size_t(found)];
        part.touched = true;
        const Vec3 value(track.At(layer.time, layer.clip->length, layer.clip->loop));
        // A whole layer has already faded the part towards rest, so only the clip's weighted
        // offset is added. For a scale of 2, a clip value of 3 and weight 0.25, the fade gives
        // 1.75 and the sum 2.25, the same as a plain blend. Other layers blend here and leave
        // parts without a track alone.
        const auto lay = [&](Vec3& present, Vec3 rest) {
            present = layer.whole ? present + (value - rest) * weight : Blend(present, value, weight);
        };
        if (track.channel == AnimationTrack::Channel::Position)
            lay(part.move, Vec3(0));
        else if (track.channel == AnimationTrack::Channel::Rotation)
            lay(part.turn, Vec3(0));
        else
            lay(part.grow, Vec3(1));
    }
}

void PoseMix::Write() {
    // Starting from rest each time makes the result depend on `layers` alone, so writing twice
    // does no harm.
    for (Part& part : parts) {
        part.move = part.turn = Vec3(0);
        part.grow = Vec3(1);
        part.touched = false;
    }
    for (const Layer& layer : layers) Lay(layer);
    ModelPose* pose = nullptr;
    for (Part& part : parts) {
        if (!part.touched && !part.written) continue;
        part.written =
            part.touched;  // a part that no clip moves any more is written once more, to bring it back to rest
        if (part.node >= 0) {
            if (!model) continue;
            if (!pose) pose = &model->Pose();
            ModelPose::Node& node = pose->nodes[size_t(part.node)];
            node.move = part.move;
            node.turn = part.turn;
            node.grow = part.grow;
        } else if (part.entity) {
            // Nodes receive the bare offsets, while for entities they are combined with the rest
            // here. Angles are added one by one: a rest of 90 and a turn of 10 about the same axis
            // give 100. Scale multiplies.
            part.entity->SetLocalPosition(part.restPosition + part.move);
            part.entity->SetLocalRotation(part.turn == Vec3(0) ? part.restRotation
                                                               : FromEuler(ToEuler(part.restRotation) + part.turn));
            part.entity->SetLocalScale(part.restScale * part.grow);
        }
    }
}

void PoseMix::WriteField(const FieldTarget& target, Vec4 value) {
    // Targets are kept from frame to frame, so the component is tested before the address of its
    // field is taken.
    if (!target.component) return;
    void* place = target.field->In(target.component.Get());
    const FieldType* type = target.field->type;
    // The cast writes straight into the component's memory, so the field type must match exactly.
    if (type == TypeOfField<float>())
        *static_cast<float*>(place) = value.x;
    else if (type == TypeOfField<bool>())
        *static_cast<bool*>(place) = value.x > 0.5f;
    else if (type == TypeOfField<Vec2>())
        *static_cast<Vec2*>(place) = Vec2(value);
    else if (type == TypeOfField<Vec3>())
        *static_cast<Vec3*>(place) = Vec3(value);
    else if (type == TypeOfField<Color>())
        *static_cast<Color*>(place) = {value.x, value.y, value.z, value.w};
    else {  // whole numbers and names of enumerations, by their number
        // Rounded to the nearest whole number, 1.6 to 2, and then stored by the type's own reader.
        RecordReading reading;
        type->read(Node(int(std::lround(value.x))), place, reading);
    }
}

}  // namespace engine
