namespace Vyr.Tests;

public sealed class ShaderParamIDsTests
{
    [Fact]
    public void EveryNumberBelongsToThePropertyOfItsName() =>
        Assert.All(typeof(ShaderParamIDs).GetFields(), field => Assert.Equal(Shader.PropertyId(field.Name), field.GetValue(null)));
}
