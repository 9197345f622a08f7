using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace Town.Weave;

/// <summary>
/// IL weaving, which makes methods ask for a patch before they start:
/// <code>if (PatchSlots._7 != null &amp;&amp; PatchSlots._7.Enters()) return PatchSlots._7.Call&lt;R&gt;(this, [arguments]);</code>
/// The slot is a static field of its own, so a method without a patch pays for one comparison.
/// </summary>
sealed class Weaver
{
    const string Slots = "PatchSlots", Closed = "ClosedToScriptsAttribute";

    /// <summary>IL bytes up to which a method is still inlined, with its question.</summary>
    const int SmallBody = 32;

    readonly ModuleDefinition _module;
    readonly TypeReference _patch;
    readonly MethodReference _enters, _resumes, _callValue, _callVoid, _argument, _for;
    readonly TypeDefinition _slots;
    readonly Dictionary<string, bool> _unboxable = [];

    public Weaver(ModuleDefinition module)
    {
        _module = module;
        var patch = module.GetType("Town.Patch")
            ?? module.AssemblyReferences.Select(module.AssemblyResolver.Resolve)
                .Select(static other => other.MainModule.GetType("Town.Patch")).First(static type => type is not null);
        _patch = module.ImportReference(patch);
        _enters = Import("Enters");
        _resumes = Import("Resumes");
        _callValue = Import("Call", generic: true);
        _callVoid = Import("Call");
        _argument = Import("Argument", generic: true);
        _for = Import("For", generic: true);
        _slots = new("", Slots, TypeAttributes.Class | TypeAttributes.Abstract | TypeAttributes.Sealed | TypeAttributes.BeforeFieldInit,
            module.TypeSystem.Object);

        MethodReference Import(string name, bool generic = false) =>
            module.ImportReference(patch.Methods.First(method => method.Name == name && method.HasGenericParameters == generic));
    }

    /// <summary>Changes all methods that can be patched. Returns false if that was done before.</summary>
    public bool Run()
    {
        if (_module.GetType(Slots) is not null) return false;
        foreach (var method in _module.GetTypes().Where(static type => !type.IsInterface && !type.IsValueType && !IsClosed(type))
                .SelectMany(static type => type.Methods).Where(CanBePatched).ToList())
            Weave(method);
        _module.Types.Add(_slots);
        return true;
    }

    // ---- which methods

    /// <summary>Whether a class can't be patched. What the compiler made (state machines, closures) goes with its method.</summary>
    static bool IsClosed(TypeDefinition? type) =>
        type is not null
        && (type.Name.Contains('<')
            || type.CustomAttributes.Any(static attribute =>
                attribute.AttributeType.Name is Closed or "CompilerGeneratedAttribute" or "GeneratedCodeAttribute")
            || IsClosed(type.DeclaringType));

    bool CanBePatched(MethodDefinition method) =>
        method.HasBody && method.Name is not (".cctor" or "Finalize") && !method.Name.Contains('<') && !method.ReturnType.IsByReference
        && !IsUnboxable(method.ReturnType) && !method.Parameters.Any(parameter => IsUnboxable(parameter.ParameterType));

    /// <summary>Whether a type can't be handed to a script: pointers, and types that live on the stack only.</summary>
    bool IsUnboxable(TypeReference type)
    {
        if (type is ByReferenceType reference) type = reference.ElementType;
        if (type.IsPointer || type.IsFunctionPointer) return true;
        if (!type.IsValueType || type.IsPrimitive) return false;
        var plain = type.GetElementType();
        if (!_unboxable.TryGetValue(plain.FullName, out bool fitsNoBox))
            _unboxable[plain.FullName] = fitsNoBox = plain.Resolve().CustomAttributes
                .Any(static attribute => attribute.AttributeType.Name == "IsByRefLikeAttribute");
        return fitsNoBox;
    }

    // ---- the question

    void Weave(MethodDefinition method)
    {
        if (Start(method) is not { } body) return;
        var il = method.Body.GetILProcessor();
        bool inlines = method.Body.CodeSize <= SmallBody && !method.IsVirtual && !method.IsConstructor;
        var slot = new FieldDefinition($"_{_slots.Fields.Count}", FieldAttributes.Public | FieldAttributes.Static, _patch);
        _slots.Fields.Add(slot);

        var question = new List<Instruction>();
        void Add(Instruction instruction) => question.Add(instruction);

        Add(il.Create(OpCodes.Ldsfld, slot));
        Add(il.Create(OpCodes.Brfalse, body));
        Add(il.Create(OpCodes.Ldsfld, slot));
        Add(il.Create(OpCodes.Call, _enters));
        Add(il.Create(OpCodes.Brfalse, body));
        foreach (var type in (method.IsStatic ? method.DeclaringType.GenericParameters : []).Concat(method.GenericParameters))
            Add(il.Create(OpCodes.Call, Of(_for, type)));
        Add(il.Create(OpCodes.Ldsfld, slot));
        Add(il.Create(method.IsStatic ? OpCodes.Ldnull : OpCodes.Ldarg_0));

        Add(il.Create(OpCodes.Ldc_I4, method.Parameters.Count));
        Add(il.Create(OpCodes.Newarr, _module.TypeSystem.Object));
        foreach (var parameter in method.Parameters)
        {
            if (parameter.IsOut) continue;
            var type = parameter.ParameterType;
            Add(il.Create(OpCodes.Dup));
            Add(il.Create(OpCodes.Ldc_I4, parameter.Index));
            Add(il.Create(OpCodes.Ldarg, parameter));
            if (type is ByReferenceType reference) Add(il.Create(OpCodes.Ldobj, type = reference.ElementType));
            if (type.IsValueType || type.IsGenericParameter) Add(il.Create(OpCodes.Box, type));
            Add(il.Create(OpCodes.Stelem_Ref));
        }

        var changed = method.Parameters.Where(static parameter => parameter.ParameterType.IsByReference && !parameter.IsIn).ToList();
        var arguments = changed.Count > 0 ? new VariableDefinition(new ArrayType(_module.TypeSystem.Object)) : null;
        if (arguments is not null)
        {
            method.Body.Variables.Add(arguments);
            method.Body.InitLocals = true;
            Add(il.Create(OpCodes.Stloc, arguments));
            Add(il.Create(OpCodes.Ldloc, arguments));
        }
        var result = method.ReturnType is IModifierType marked ? marked.ElementType : method.ReturnType; // "init" marks its void
        Add(il.Create(OpCodes.Callvirt, result.MetadataType == MetadataType.Void ? _callVoid : Of(_callValue, result)));
        foreach (var parameter in changed)
        {
            var type = ((ByReferenceType)parameter.ParameterType).ElementType;
            Add(il.Create(OpCodes.Ldarg, parameter));
            Add(il.Create(OpCodes.Ldsfld, slot));
            Add(il.Create(OpCodes.Ldloc, arguments));
            Add(il.Create(OpCodes.Ldc_I4, parameter.Index));
            Add(il.Create(OpCodes.Callvirt, Of(_argument, type)));
            Add(il.Create(OpCodes.Stobj, type));
        }
        Add(il.Create(OpCodes.Ret));

        foreach (var instruction in question) il.InsertBefore(body, instruction);
        if (method.IsConstructor && !SetsLocals(method, question[0])) Resume(method.Body, slot, body);
        method.Body.OptimizeMacros();
        if (inlines) method.ImplAttributes |= MethodImplAttributes.AggressiveInlining;
        Hide(method, question[0]);
    }

    /// <summary>Lets a patch call a constructor for its own body only: the object was made before the patch was asked.</summary>
    void Resume(MethodBody whole, FieldReference slot, Instruction body)
    {
        var il = whole.GetILProcessor();
        var first = whole.Instructions[0];
        Instruction[] question =
        [
            il.Create(OpCodes.Ldsfld, slot), il.Create(OpCodes.Brfalse, first),
            il.Create(OpCodes.Ldsfld, slot), il.Create(OpCodes.Call, _resumes), il.Create(OpCodes.Brtrue, body)
        ];
        foreach (var instruction in question) il.InsertBefore(first, instruction);
    }

    /// <summary>Whether a constructor fills variables before it calls the other one: lambdas in its body may need them.</summary>
    static bool SetsLocals(MethodDefinition constructor, Instruction end) =>
        constructor.Body.Instructions.TakeWhile(instruction => instruction != end)
            .Any(static instruction => instruction.OpCode.Name.StartsWith("stloc", StringComparison.Ordinal));

    /// <summary>The first instruction of the body; in a constructor that is after the call of the other one.</summary>
    static Instruction? Start(MethodDefinition method)
    {
        if (!method.IsConstructor) return method.Body.Instructions[0];
        return method.Body.Instructions.FirstOrDefault(instruction => instruction.OpCode == OpCodes.Call
            && instruction.Operand is MethodReference { Name: ".ctor" } other
            && (IsSame(other.DeclaringType, method.DeclaringType) || IsSame(other.DeclaringType, method.DeclaringType.BaseType)))?.Next;

        static bool IsSame(TypeReference a, TypeReference b) => a.GetElementType().FullName == b.GetElementType().FullName;
    }

    static GenericInstanceMethod Of(MethodReference method, TypeReference type) => new(method) { GenericArguments = { type } };

    /// <summary>Lets the debugger step over the question.</summary>
    static void Hide(MethodDefinition method, Instruction first)
    {
        const int Hidden = 0xfeefee;
        var points = method.DebugInformation.SequencePoints;
        if (points.Count > 0 && !method.IsConstructor)
            points.Insert(0, new(first, points[0].Document) { StartLine = Hidden, EndLine = Hidden });
    }
}
