using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using HoaDang.Protocol.Records;
using Xunit;

namespace HoaDang.Protocol.Tests;

/// <summary>Other servers leave out what is empty, or write it in another way. That never makes a message unreadable, unless it can't do without.</summary>
public sealed class NothingTests
{
    private static readonly string[] Coins = ["Balance", "Gold", "Stock", "VSao"];

    private static IEnumerable<Type> AllTypes => typeof(ServerJson).Assembly.GetTypes().Where(static type => type is { IsPublic: true, IsAbstract: false });

    public static TheoryData<Type> Messages => [.. AllTypes.Where(static type => type.IsDefined(typeof(MessageAttribute)) && ValuesOf(type).Length > 0)];

    /// <summary>What travels inside messages as JSON.</summary>
    public static TheoryData<Type> Records =>
        [.. AllTypes.Where(static type => type is { IsGenericType: false } && type.GetMethod("<Clone>$") is not null && type.GetConstructor([]) is not null
            && !type.IsDefined(typeof(MessageAttribute)) && !type.IsDefined(typeof(RequiredMemberAttribute)))];

    [Theory]
    [MemberData(nameof(Messages))]
    public void WhatAMessageDoesNotSayIsEmpty(Type message)
    {
        var read = message.GetMethod("Read", [typeof(ParameterTable)])!.CreateDelegate<Func<ParameterTable, object>>();
        var whole = (ParameterTable)message.GetMethod("Write")!.Invoke(Activator.CreateInstance(message, [.. ValuesOf(message).Select(static value => Sample(value.ParameterType))]), null)!;
        foreach (var value in ValuesOf(message))
        {
            var key = KeyOf(value);
            foreach (var nothing in NothingFor(whole.Single(pair => pair.Key == key).Value!))
            {
                var table = new ParameterTable();
                foreach (var (other, sample) in whole)
                    table[other] = other == key ? nothing : sample;

                if (IsNeeded(value))
                    Assert.Equal(key, Assert.Throws<BadReplyException>(() => read(table)).Key);
                else
                    Assert.Equal((value.Name, Empty(value)), (value.Name, Written(message.GetProperty(value.Name!)!.GetValue(read(table)))));
            }
        }
    }

    /// <summary>A balance that isn't there must never be shown as 0.</summary>
    [Fact]
    public void NoMessageCanDoWithoutItsCoins() => Assert.Empty(
        from message in Messages.Select(static row => row.Data)
        from value in ValuesOf(message)
        where Coins.Contains(value.Name) && !value.IsDefined(typeof(NeededAttribute))
        select $"{message.Name}.{value.Name}");

    [Theory]
    [MemberData(nameof(Records))]
    public void WhatARecordDoesNotSayKeepsItsDefault(Type record)
    {
        var usual = JsonNode.Parse(Written(Activator.CreateInstance(record)))!.AsObject();
        var whole = JsonNode.Parse(Written(Sample(record)))!.AsObject();
        foreach (var property in record.GetProperties().Where(property => property.CanWrite && whole.ContainsKey(NameOf(property))))
        {
            foreach (var nothing in (JsonNode?[])[null, .. property.PropertyType.IsValueType ? (JsonNode?[])["", "null"] : []])
            {
                var sent = whole.DeepClone().AsObject();
                sent[NameOf(property)] = nothing?.DeepClone();
                var problem = Record.Exception(() =>
                {
                    var read = JsonNode.Parse(Written(ReadAs(record, sent.ToJsonString())))!;
                    Assert.Equal(usual[NameOf(property)]?.ToJsonString(), read[NameOf(property)]?.ToJsonString());
                });
                if (property.IsDefined(typeof(JsonRequiredAttribute)))
                    Assert.IsType<JsonException>(problem);
                else if (property.PropertyType != typeof(DateTime)) // One of them is the present moment.
                    Assert.True(problem is null, $"{property.Name} is {nothing?.ToJsonString() ?? "null"}: {problem}");
            }
        }
    }

    private static ParameterInfo[] ValuesOf(Type message) => message.GetConstructors().MaxBy(static made => made.GetParameters().Length)!.GetParameters();

    private static byte KeyOf(ParameterInfo value) => value.GetCustomAttributes().Select(static attribute => attribute switch
    {
        KeyAttribute key => key.Key,
        EachAttribute key => key.Key,
        WrittenAttribute key => key.Key,
        PackedAttribute key => key.Key,
        _ => (byte?)null,
    }).Single(static key => key is not null)!.Value;

    /// <summary>A record that can't be empty has to be there.</summary>
    private static bool IsNeeded(ParameterInfo value) => value.IsDefined(typeof(NeededAttribute))
        || (new NullabilityInfoContext().Create(value).WriteState != NullabilityState.Nullable
            && value.ParameterType.GetProperties().Any(static property => property.IsDefined(typeof(JsonRequiredAttribute))));

    private static object?[] NothingFor(object sent) => sent switch
    {
        string and ['{', ..] => [null, "", "null", "{}"],
        string and ['[', ..] => [null, "", "null", "[]"],
        string => [null, ""],
        Array => [null, Array.Empty<string>()],
        _ => [null],
    };

    private static string Empty(ParameterInfo value) => Written(
        value.HasDefaultValue ? value.DefaultValue
        : new NullabilityInfoContext().Create(value).WriteState == NullabilityState.Nullable ? null
        : value.ParameterType.IsValueType ? Activator.CreateInstance(value.ParameterType)
        : value.ParameterType == typeof(string) ? ""
        : ReadAs(value.ParameterType, value.ParameterType.Name.Contains("List", StringComparison.Ordinal) ? "[]" : "{}"));

    /// <summary>Something that isn't empty.</summary>
    private static object? Sample(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } value)
            return Sample(value);
        if (type == typeof(string))
            return "7";
        if (type.IsEnum)
            return Enum.ToObject(type, 1);
        if (type == typeof(DateTime))
            return new DateTime(2026, 12, 31, 0, 0, 0, DateTimeKind.Unspecified);
        if (type.IsValueType)
            return type == typeof(TimeSpan) ? TimeSpan.FromHours(7) : Convert.ChangeType(1, type, null);
        if (type.IsAssignableTo(typeof(IEnumerable)) && type.GenericTypeArguments is [var element])
        {
            var list = Array.CreateInstance(element, 1);
            list.SetValue(Sample(element), 0);
            return list;
        }

        if (type.GenericTypeArguments is [var name, var held])
        {
            var map = (IDictionary)Activator.CreateInstance(typeof(Dictionary<,>).MakeGenericType(name, held))!;
            map.Add(Sample(name)!, Sample(held));
            return map;
        }

        if (type.GetConstructor([]) is null)
            return null;
        var record = Activator.CreateInstance(type);
        foreach (var property in type.GetProperties().Where(static property => property.CanWrite))
            property.SetValue(record, Sample(property.PropertyType));
        return record;
    }

    private static string NameOf(PropertyInfo property) => property.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? property.Name;

    private static string Written(object? value) => ServerJson.Write(value);

    private static object ReadAs(Type type, string json)
    {
        try
        {
            return typeof(ServerJson).GetMethod(nameof(ServerJson.Read))!.MakeGenericMethod(type).Invoke(null, [json])!;
        }
        catch (TargetInvocationException problem)
        {
            throw problem.InnerException!;
        }
    }
}
