using static SDL.SDL3;

namespace Engine;

/// <summary>The OpenGL 3.3 calls that the engine makes, loaded once after the window exists.</summary>
internal static unsafe class Gl
{
    public const int Texture2D = 0x0DE1, TextureUnit0 = 0x84C0, TextureMinFilter = 0x2801, TextureMagFilter = 0x2800,
        TextureWrapS = 0x2802, TextureWrapT = 0x2803;
    public const int TextureBaseLevel = 0x813C, TextureCompareMode = 0x884C, TextureCompareFunc = 0x884D, CompareToTexture = 0x884E,
        TextureSwizzle = 0x8E46;
    public const int Nearest = 0x2600, Linear = 0x2601, LinearMipmapNearest = 0x2701, LinearMipmapLinear = 0x2703, Repeat = 0x2901,
        ClampToEdge = 0x812F, MirroredRepeat = 0x8370;
    public const int Rgba = 0x1908, Rgba8 = 0x8058, Rgba16F = 0x881A, Red = 0x1903, One8 = 0x8229, DepthComponent = 0x1902,
        DepthComponent16 = 0x81A5, DepthComponent24 = 0x81A6, Rgb5 = 0x8050, Rgb5A1 = 0x8057, Rgba4 = 0x8056;
    public const int UnsignedByte = 0x1401, UnsignedInt = 0x1405, Float = 0x1406, HalfFloat = 0x140B, UnpackAlignment = 0x0CF5,
        PackAlignment = 0x0D05;
    public const int ArrayBuffer = 0x8892, ElementArrayBuffer = 0x8893, UniformBuffer = 0x8A11, StaticDraw = 0x88E4,
        StreamDraw = 0x88E0;
    public const int VertexShader = 0x8B31, FragmentShader = 0x8B30, CompileStatus = 0x8B81, LinkStatus = 0x8B82,
        InfoLogLength = 0x8B84, ActiveUniforms = 0x8B86;
    public const int FloatVec2 = 0x8B50, FloatVec3 = 0x8B51, FloatVec4 = 0x8B52, Int = 0x1404, Bool = 0x8B56, FloatMat4 = 0x8B5C,
        Sampler2D = 0x8B5E, Sampler2DShadow = 0x8B62;
    public const int Triangles = 4, Lines = 1, ColorBufferBit = 0x4000, DepthBufferBit = 0x100, StencilBufferBit = 0x400;
    public const int Blend = 0x0BE2, CullFace = 0x0B44, DepthTest = 0x0B71, ScissorTest = 0x0C11, PolygonOffsetFill = 0x8037,
        Back = 0x0405, Front = 0x0404, Clockwise = 0x0900, CounterClockwise = 0x0901;
    public const int Zero = 0, One = 1, SourceAlpha = 0x0302, OneMinusSourceAlpha = 0x0303, DestinationColor = 0x0306;
    public const int Less = 0x0201, LessOrEqual = 0x0203, Equal = 0x0202, Greater = 0x0204, Always = 0x0207;
    public const int Framebuffer = 0x8D40, ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9, Renderbuffer = 0x8D41,
        ColorAttachment0 = 0x8CE0, DepthAttachment = 0x8D00, FramebufferComplete = 0x8CD5;
    public const int UniformBufferOffsetAlignment = 0x8A34, Renderer = 0x1F01, Version = 0x1F02, MaxSamples = 0x8D57,
        SamplesPassed = 0x8914, QueryResult = 0x8866;

#pragma warning disable CS0649 // Assigned by name in Load.
    public static delegate* unmanaged<int, void> ActiveTexture, GenerateMipmap, Enable, Disable, DepthFunc, FrontFace, CompileShader,
        LinkProgram, UseProgram, BindVertexArray, EnableVertexAttribArray, DisableVertexAttribArray, DeleteProgram, DeleteShader,
        DrawBuffer, ReadBuffer, EndQuery;
    public static delegate* unmanaged<uint, void> Clear;
    public static delegate* unmanaged<byte, void> DepthMask;
    public static delegate* unmanaged<byte, byte, byte, byte, void> ColorMask;
    public static delegate* unmanaged<int, int, void> BeginQuery, BindTexture, PixelStorei, BindBuffer, AttachShader, BindFramebuffer,
        BindRenderbuffer, VertexAttribDivisor, Uniform1i;
    public static delegate* unmanaged<int, int, int, void> TexParameteri, UniformBlockBinding, BindBufferBase;
    public static delegate* unmanaged<int, int, int*, void> TexParameteriv;
    public static delegate* unmanaged<int, int*, void> GenTextures, DeleteTextures, GenBuffers, DeleteBuffers, GenVertexArrays,
        DeleteVertexArrays, GenFramebuffers, DeleteFramebuffers, GenRenderbuffers, DeleteRenderbuffers, GenQueries, DeleteQueries,
        GetIntegerv;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage2D;
    public static delegate* unmanaged<int, nint, void*, int, void> BufferData;
    public static delegate* unmanaged<int, int, int, nint, nint, void> BindBufferRange;
    public static delegate* unmanaged<int, int, int, byte, int, nint, void> VertexAttribPointer;
    public static delegate* unmanaged<int, float*, void> VertexAttrib4fv;
    public static delegate* unmanaged<int, int> CreateShader, CheckFramebufferStatus;
    public static delegate* unmanaged<int> CreateProgram;
    public static delegate* unmanaged<void> Finish, Flush;
    public static delegate* unmanaged<int, int, byte**, int*, void> ShaderSource;
    public static delegate* unmanaged<int, int, int*, void> GetShaderiv, GetProgramiv, GetQueryObjectuiv;
    public static delegate* unmanaged<int, int, int*, byte*, void> GetShaderInfoLog, GetProgramInfoLog;
    public static delegate* unmanaged<int, int, int, int*, int*, int*, byte*, void> GetActiveUniform;
    public static delegate* unmanaged<int, byte*, int> GetUniformLocation, GetUniformBlockIndex;
    public static delegate* unmanaged<int, int, float*, void> GetUniformfv;
    public static delegate* unmanaged<int, int, float*, void> Uniform1fv, Uniform2fv, Uniform3fv, Uniform4fv;
    public static delegate* unmanaged<int, int, byte, float*, void> UniformMatrix4fv;
    public static delegate* unmanaged<int, int, int, void*, void> DrawElements;
    public static delegate* unmanaged<int, int, int, void*, int, void> DrawElementsInstanced;
    public static delegate* unmanaged<int, int, int, int, void> Viewport, Scissor, BlendFuncSeparate;
    public static delegate* unmanaged<float, float, float, float, void> ClearColor;
    public static delegate* unmanaged<float, float, void> PolygonOffset;
    public static delegate* unmanaged<int, int, int, int, int, void> FramebufferTexture2D;
    public static delegate* unmanaged<int, int, int, int, void> FramebufferRenderbuffer;
    public static delegate* unmanaged<int, int, int, int, int, void> RenderbufferStorageMultisample;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> BlitFramebuffer;
    public static delegate* unmanaged<int, int, int, int, int, int, void*, void> ReadPixels;
    public static delegate* unmanaged<int, byte*> GetString;
#pragma warning restore CS0649

    /// <summary>Every field above is the entry point "gl" + its name.</summary>
    public static void Load()
    {
        foreach (var field in typeof(Gl).GetFields())
        {
            if (field.IsLiteral)
                continue;
            var at = SDL_GL_GetProcAddress("gl" + field.Name);
            if (at == 0)
                throw new PlatformNotSupportedException($"The graphics driver lacks gl{field.Name}; OpenGL 3.3 is needed");
            field.SetValue(null, at);
        }
    }
}
