/*
 * Does 64-bit arithmetic for scripts with Int128 in between, so that most intermediate steps need
 * not fit in 64 bits. Wrap makes the boxed values; Calculate takes an operator and two operands,
 * and falls back to doubles when TryGetInteger turns either one down. Results go back behind a
 * success status.
 */
using System.Globalization;

namespace Engine;

/// <summary>Arithmetic on 64-bit integers beyond 2^53. Results that fit become plain Lua numbers again.</summary>
internal static class LongNumbers
{
    /// <summary>Boxes a number or a decimal string as a 64-bit integer.</summary>
    public static int Wrap(ScriptState state)
    {
        var text = state.Read<object>(1) as string;
        // Malformed or too large text makes the parse throw, which ScriptState.Enter turns into a
        // Lua error.
        var value = text == null ? state.Read<long>(1) : long.Parse(text, CultureInfo.InvariantCulture);
        state.PushSuccess();
        state.PushWrapped(value, isUnsigned: false);
        return 2;
    }

    public static int Calculate(ScriptState state)
    {
        var operation = state.Read<string>(1);
        if (!TryGetInteger(state.Read<object>(2), out var a) || !TryGetInteger(state.Read<object>(3), out var b))
            return state.Return(Calculate(operation, state.Read<double>(2), state.Read<double>(3)));
        switch (operation)
        {
            case "<": return state.Return(a < b);
            case "<=": return state.Return(a <= b);
            // Only the integer path throws here; the double overload follows IEEE rules, so 1.5 /
            // 0 is infinity.
            case "/" or "%" when b == 0: throw new DivideByZeroException();
        }
        // Division truncates toward zero: -7 / 2 is -3. For the remainder, -7 % 3 gives -1, then
        // -1 + 3 = 2.
        var result = operation switch
        {
            "+" => a + b,
            "-" => a - b,
            "*" => a * b,
            "/" => a / b,
            // As in Lua, the remainder takes the sign of the divisor.
            _ => ((a % b) + b) % b,
        };
        // 2^63 is one too large for long and leaves as ulong; -2^63 - 1 fits neither and becomes a
        // rounded double.
        if (result >= long.MinValue && result <= long.MaxValue)
            return state.Return((long)result);
        return result >= 0 && result <= ulong.MaxValue ? state.Return((ulong)result) : state.Return((double)result);
    }

    private static double Calculate(string operation, double a, double b) => operation switch
    {
        "+" => a + b,
        "-" => a - b,
        "*" => a * b,
        "/" => a / b,
        _ => a - Math.Floor(a / b) * b,
    };

    private static bool TryGetInteger(object? value, out Int128 integer)
    {
        integer = value switch
        {
            long n => n,
            ulong n => n,
            double n when Math.Abs(n) < 1e18 => (Int128)n,
            _ => 0,
        };
        // The bound of 1e18 lies inside the range of long. A value of 2.5 sets the output to 2 but
        // returns false, and NaN fails the comparison, so the output counts only on true.
        return value is long or ulong || value is double d && Math.Abs(d) < 1e18 && Math.Floor(d) == d;
    }
}
