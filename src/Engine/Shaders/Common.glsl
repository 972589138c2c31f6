// Included by every shader: vertex attributes, the instance's transform, and the per-frame uniforms.

layout(std140) uniform Frame
{
    mat4 _ViewProjection, _View, _Projection, _ToWorld, _NearShadow, _FarShadow;
    vec4 _CameraPosition;   // w: 1 for an orthographic camera
    vec4 _CameraRange;      // near, far, and 1 if alpha holds the bloom mask
    vec4 _Time;             // game time, time since the level loaded, frame time, real time
    vec4 _ScreenSize;       // size in pixels, and its reciprocal
    vec4 _SunDirection;     // towards the sun
    vec4 _SunColor, _SkyColor, _HorizonColor, _GroundColor, _AirColor;
    vec4 _FogRange;         // start, 1 / length, strength
    vec4 _ShadowRange;      // end of the near cascade, end of all shadow (0 without any), size of a texel
    vec4 _ShadowLook;       // the share of the sun's light that stays in shadow, and the samples of the shadow's edge
    vec4 _PointPlaces[16];  // w: 1 / range
    vec4 _PointColors[16];
};

#ifdef VERTEX
layout(location = 0) in vec3 _Position;
layout(location = 1) in vec3 _Normal;
layout(location = 2) in vec2 _Uv;
layout(location = 3) in vec4 _VertexColor;
layout(location = 4) in vec2 _Uv2;
layout(location = 5) in vec4 _Tangent;
layout(location = 6) in vec4 _Joints;
layout(location = 7) in vec4 _Weights;
layout(location = 8) in vec4 _Row0;
layout(location = 9) in vec4 _Row1;
layout(location = 10) in vec4 _Row2;
layout(location = 11) in vec4 _LightmapPlace;
layout(location = 12) in vec2 _LiveUv;    // set in static batches; otherwise zero

#ifdef SKINNED
layout(std140) uniform Bones { vec4 _Bones[192]; };

vec4 BoneRow(int row)
{
    ivec4 joint = ivec4(_Joints) * 3 + row;
    return _Bones[joint.x] * _Weights.x + _Bones[joint.y] * _Weights.y + _Bones[joint.z] * _Weights.z + _Bones[joint.w] * _Weights.w;
}
#define ROW0 BoneRow(0)
#define ROW1 BoneRow(1)
#define ROW2 BoneRow(2)
#else
#define ROW0 _Row0
#define ROW1 _Row1
#define ROW2 _Row2
#endif

vec3 ToWorld(vec3 point)
{
    vec4 p = vec4(point, 1.0);
    return vec3(dot(ROW0, p), dot(ROW1, p), dot(ROW2, p));
}

// Correct under non-uniform scale too.
vec3 NormalToWorld(vec3 normal)
{
    vec3 a = ROW0.xyz, b = ROW1.xyz, c = ROW2.xyz;
    vec3 x = cross(b, c), y = cross(c, a), z = cross(a, b);
    return normalize(vec3(dot(x, normal), dot(y, normal), dot(z, normal)) * sign(dot(a, x)));
}

vec4 Project(vec3 point) { return _ViewProjection * vec4(ToWorld(point), 1.0); }
#endif

// The alpha that opaque surfaces write.
float Solid(float glow) { return mix(1.0, glow, _CameraRange.z); }

// The view direction, with the distance in w. Everything counts as near for an orthographic camera.
vec4 ToEye(vec3 point)
{
    vec3 way = _CameraPosition.xyz - point;
    float far = max(length(way), 0.001);
    return _CameraPosition.w > 0.5 ? vec4(_View[0][2], _View[1][2], _View[2][2], 0.0) : vec4(way / far, far);
}

// Authored colours are in gamma space; lighting is linear, approximated with gamma 2.0.
vec3 ToLight(vec3 color) { return color * color; }

// A hash from 0 to 1. It avoids the usual sine, which costs many times as much.
float Chance(vec2 place)
{
    vec3 p = fract(place.xyx * 0.1031);
    p += dot(p, p.yzx + 33.33);
    return fract((p.x + p.y) * p.z);
}
