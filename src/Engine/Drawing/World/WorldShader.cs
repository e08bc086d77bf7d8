using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>A surface effect with its parameters looked up once. Parameters that the effect doesn't have are null and skipped.</summary>
internal sealed class WorldShader : IDisposable
{
    /// <summary>Where fog begins and where it hides everything, as multiples of the distance to the camera's focus.</summary>
    private const float FOG_START = 1.6f, FOG_END = 6f;

    private readonly Effect effect;
    private readonly EffectPass pass;
    private readonly EffectParameter? world, viewProjection, shadowSpace, shadowMap, shores, shoreSpace, ripples, texture;
    private readonly EffectParameter? eye, sunDirection, sunColor, fillColor, fogColor, fogRange, tint, nearColor, finish, textureShift, time;

    public WorldShader(GraphicsDevice device, string name, params ReadOnlySpan<string> switches)
    {
        effect = ShaderEffect.Load(device, name, switches);
        pass = effect.CurrentTechnique.Passes[0];
        EffectParameterCollection values = effect.Parameters;
        world = values["World"];
        viewProjection = values["ViewProjection"];
        shadowSpace = values["ShadowSpace"];
        shadowMap = values["ShadowMap"];
        shores = values["Shores"];
        shoreSpace = values["ShoreSpace"];
        ripples = values["Ripples"];
        texture = values["Texture"];
        eye = values["Eye"];
        sunDirection = values["SunDirection"];
        sunColor = values["SunColor"];
        fillColor = values["FillColor"];
        fogColor = values["FogColor"];
        fogRange = values["FogRange"];
        tint = values["Tint"];
        nearColor = values["NearColor"];
        finish = values["Finish"];
        textureShift = values["TextureShift"];
        time = values["Time"];
    }

    /// <summary>Sets the parameters that are the same for everything a camera sees.</summary>
    public void SetView(in WorldView view)
    {
        viewProjection?.SetValue((Xna.Matrix)view.ViewProjection);
        shadowSpace?.SetValue((Xna.Matrix)view.ShadowSpace);
        eye?.SetValue(new Xna.Vector4(view.Eye.X, view.Eye.Y, view.Eye.Z, 1f));
        sunDirection?.SetValue(new Xna.Vector4(view.SunDirection.X, view.SunDirection.Y, view.SunDirection.Z, 0f));
        sunColor?.SetValue(view.SunColor.ToVector4());
        fillColor?.SetValue(view.FillColor.ToVector4());
        fogRange?.SetValue(new Xna.Vector4(view.Focus * FOG_START, view.Focus * FOG_END, view.Focus, 0f));

        // Of the two rings around things in the water one pulsates, and the other runs outwards and fades.
        float runsOut = view.Time * 0.16f % 1f;
        time?.SetValue(new Xna.Vector4(view.Time, 0.27f + 0.03f * MathF.Sin(view.Time * 1.3f), 0.3f + runsOut * 0.9f, 0.55f * (1f - runsOut)));
    }

    public void SetTextures(Texture2D shadows, Texture2D shoreMap, Vector3 shorePlace, Texture2D waves)
    {
        shadowMap?.SetValue(shadows);
        shores?.SetValue(shoreMap);
        shoreSpace?.SetValue(new Xna.Vector4(shorePlace.X, shorePlace.Y, shorePlace.Z, 0f));
        ripples?.SetValue(waves);
    }

    public void SetMaterial(Material material, Color background, Texture2D? picture)
    {
        tint?.SetValue(material.Color.ToVector4());
        nearColor?.SetValue(material.GetColor(Material.NEAR_COLOR, background).ToVector4());
        fogColor?.SetValue(material.GetColor(Material.FOG_COLOR, background).ToVector4());
        finish?.SetValue(new Xna.Vector4(
            material.GetNumber(Material.SHINE, 0.12f), material.GetNumber(Material.GLOW), material.GetNumber(Material.STARS), 0f));
        textureShift?.SetValue(new Xna.Vector4(material.TextureOffset.X, material.TextureOffset.Y, 0f, 0f));
        if (picture is not null)
            texture?.SetValue(picture);
    }

    public void Draw(GraphicsDevice device, in Matrix4x4 place, MeshBuffers mesh)
    {
        world?.SetValue((Xna.Matrix)place);
        pass.Apply();
        mesh.Draw(device);
    }

    public void Dispose() => effect.Dispose();
}
