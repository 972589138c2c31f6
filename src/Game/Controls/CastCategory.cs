using Vyr.Battle;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

/// <summary>What the input has to supply for a cast. The same column as <see cref="SkillCatagory"/>, which picks the indicator.</summary>
public enum CastCategory
{
    /// <summary>Nothing: a click casts.</summary>
    Click,

    SelectTarget,
    OffsetDirection,

    /// <summary>A point, as an offset whose length is a fraction of the skill's range.</summary>
    OffsetRange,

    Trigger,
}

public static class SkillCastCategory
{
    extension(SkillData skill)
    {
        public CastCategory CastCategory => (CastCategory)skill.CategoryType;
    }
}
