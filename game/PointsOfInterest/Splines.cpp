#include "game/PointsOfInterest/Splines.h"

#include <algorithm>
#include <cmath>

#include "engine/tween/Spline.h"

namespace {

float CurvatureAt(const SplinePiece& piece, float t) {
    const Vec3 speed = piece.SpeedAt(t), turn = piece.TurnAt(t);
    const float length = std::hypot(speed.x, speed.z);
    return length < 1e-6f ? 0 : (speed.x * turn.z - turn.x * speed.z) / (length * length * length);
}

void SampleSpline(const std::vector<Vec3>& points, int segments, bool loop, auto& samples, const auto& sample) {
    samples.clear();
    if (points.empty()) return;
    if (points.size() < 2) return Log::Error("MakeSpline needs at least 2 spline points");
    const int count = int(points.size()), pieces = loop ? count : count - 1;
    const auto point = [&](int i) { return points[size_t(loop ? (i + count) % count : std::clamp(i, 0, count - 1))]; };
    const float step = float(pieces) / float(segments);
    float t = 0;
    for (int i = 0; i < pieces; ++i, t -= 1) {
        const SplinePiece piece(point(i - 1), point(i), point(i + 1), point(i + 2));
        for (; t <= 1 && int(samples.size()) <= segments; t += step) samples.push_back(sample(piece, t));
        if (i + 1 == pieces && int(samples.size()) <= segments)
            samples.push_back(sample(piece, 1.0f));  // the last point may be missing because of rounding
    }
}

}  // namespace

std::vector<Vec3> Splines::MakeSpline(const std::vector<Vec3>& splinePoints, int segments, bool loop) {
    std::vector<Vec3> curve;
    MakeSpline(splinePoints, segments, loop, curve);
    return curve;
}
void Splines::MakeSpline(const std::vector<Vec3>& splinePoints, int segments, bool loop, std::vector<Vec3>& curve) {
    SampleSpline(splinePoints, segments, loop, curve, [](const SplinePiece& piece, float t) { return piece.At(t); });
}
std::vector<float> Splines::MakeCurvature(const std::vector<Vec3>& splinePoints, int segments, bool loop) {
    std::vector<float> curvature;
    SampleSpline(splinePoints, segments, loop, curvature, CurvatureAt);
    return curvature;
}

Vec3 Splines::GetSplinePoint3D(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    return SplinePiece(p0, p1, p2, p3).At(t);
}
float Splines::GetCurvature3D(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    return CurvatureAt(SplinePiece(p0, p1, p2, p3), t);
}

Vec3 Splines::GetBezierPoint3D(Vec3 anchor1, Vec3 control1, Vec3 anchor2, Vec3 control2, float t) {
    const Vec3 c = 3.0f * (control1 - anchor1), b = 3.0f * (control2 - control1) - c, a = anchor2 - anchor1 - c - b;
    return anchor1 + c * t + b * t * t + a * t * t * t;
}

static Vec3 Raised(Vec2 point) { return {point, 0}; }

std::vector<Vec2> Splines::MakeSpline(const std::vector<Vec2>& splinePoints, int segments, bool loop) {
    std::vector<Vec3> raised;
    for (const Vec2 point : splinePoints) raised.push_back(Raised(point));
    std::vector<Vec2> flat;
    for (const Vec3 point : MakeSpline(raised, segments, loop)) flat.push_back(Vec2(point));
    return flat;
}
Vec2 Splines::GetSplinePoint(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float t) {
    return Vec2(GetSplinePoint3D(Raised(p0), Raised(p1), Raised(p2), Raised(p3), t));
}
Vec2 Splines::GetBezierPoint(Vec2 anchor1, Vec2 control1, Vec2 anchor2, Vec2 control2, float t) {
    return Vec2(GetBezierPoint3D(Raised(anchor1), Raised(control1), Raised(anchor2), Raised(control2), t));
}

void Splines::InitNonuniformCatmullRom(float x0, float x1, float x2, float x3, float dt0, float dt1, float dt2,
                                       Vec4& p) {
    const std::array<float, 4> polynomial = SmoothPolynomial(x0, x1, x2, x3, dt0, dt1, dt2);
    p = {polynomial[0], polynomial[1], polynomial[2], polynomial[3]};
}

static float LengthOfLine(const std::vector<Vec3>& points) {
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += glm::distance(points[i - 1], points[i]);
    return length;
}

std::vector<Vec3> Splines::NormalizeSegmentNum(const std::vector<Vec3>& points, int segments) {
    if (points.empty()) return {};
    const int count = std::max(segments, 2);
    const float step = LengthOfLine(points) / float(count);
    if (step <= 0) return std::vector<Vec3>(size_t(count) + 1, points.front());

    std::vector<Vec3> even{points.front()};
    size_t at = 1;
    float passed = 0;  // length of the line up to the point before `at`
    for (int i = 1; i < count; ++i) {
        const float wanted = step * float(i);
        while (at + 1 < points.size() && passed + glm::distance(points[at - 1], points[at]) < wanted) {
            passed += glm::distance(points[at - 1], points[at]);
            ++at;
        }
        const float leg = glm::distance(points[at - 1], points[at]);
        even.push_back(Blend(points[at - 1], points[at], leg > 0 ? (wanted - passed) / leg : 0));
    }
    even.push_back(points.back());
    return even;
}

std::vector<Vec3> Splines::NormalizeSegmentLength(const std::vector<Vec3>& points, float segmentLength) {
    return NormalizeSegmentNum(points, int(LengthOfLine(points) / std::max(segmentLength, 0.001f)) + 1);
}
