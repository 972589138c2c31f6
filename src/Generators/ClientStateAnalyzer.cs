using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Vyr.Generators;

/// <summary>
/// Keeps the servers away from the client's static state, which belongs to the client's main thread and to one login. They may share
/// constants, pure functions, rows and messages. A rule in place of a list of banned names, so that a new table is covered by itself.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class ClientStateAnalyzer : DiagnosticAnalyzer
{
    private const string Servers = "Vyr.Servers";

#pragma warning disable RS2008 // The rule is never released on its own.
    private static readonly DiagnosticDescriptor Rule = new(
        "VYR001", "Client state in a server", "'{0}' reads the client's static state, which a server must not touch",
        "Architecture", DiagnosticSeverity.Error, isEnabledByDefault: true);
#pragma warning restore RS2008

    private static readonly string[] ClientAssemblies = ["Engine", "Vyr.Game"];

    /// <summary>Types whose static members hold no state of a running client.</summary>
    private static readonly string[] Stateless =
        ["AppConst", "Bundle", "EngineLog", "GuideIds", "LobbyJson", "Mathx", "MessageTypes", "Opcode", "XXTEA"];

    /// <summary>Types whose objects read the client's tables and clock.</summary>
    private static readonly string[] ClientObjects = ["BaseObject", "EngineObject"];

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            if (start.Compilation.AssemblyName != Servers) return;
            start.RegisterOperationAction(Check, OperationKind.Invocation, OperationKind.ObjectCreation, OperationKind.FieldReference,
                OperationKind.PropertyReference, OperationKind.MethodReference, OperationKind.EventReference);
        });
    }

    private static void Check(OperationAnalysisContext context)
    {
        ISymbol? member = context.Operation switch
        {
            IInvocationOperation call => call.TargetMethod,
            IObjectCreationOperation creation => creation.Constructor,
            IMemberReferenceOperation reference => reference.Member,
            _ => null,
        };
        if (member?.ContainingAssembly == null || !ClientAssemblies.Contains(member.ContainingAssembly.Name)) return;
        if (!IsClientState(member)) return;
        var name = $"{member.ContainingType.Name}.{member.Name}";
        context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation(), name));
    }

    private static bool IsClientState(ISymbol member) => member switch
    {
        IFieldSymbol { IsConst: true } => false,
        { IsStatic: true } => !Stateless.Contains(member.ContainingType.Name),
        IMethodSymbol { MethodKind: MethodKind.Constructor } =>
            member.ContainingType.Name != "TextAsset" && IsClientObject(member.ContainingType),

        // A translated column looks its text up in the client's language.
        _ => member.GetAttributes().Any(attribute => attribute.AttributeClass?.Name == "LanguageKeyAttribute"),
    };

    private static bool IsClientObject(INamedTypeSymbol? type) =>
        type != null && (ClientObjects.Contains(type.Name) || IsClientObject(type.BaseType));
}
