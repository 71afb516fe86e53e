namespace HoaDang.Protocol;

/// <summary>What a request or a reply says, as a record. The code that reads and writes it is made when the project is built.</summary>
public interface IMessage<TSelf>
    where TSelf : IMessage<TSelf>
{
    /// <exception cref="BadReplyException">A value that is needed is missing, or one is of another kind.</exception>
    static abstract TSelf Read(ParameterTable table);

    /// <summary>Makes a new table of its values; those that are null stay out.</summary>
    ParameterTable Write();
}

/// <summary>A message that always travels under the same code.</summary>
public interface IMessage<TSelf, out TCode> : IMessage<TSelf>
    where TSelf : IMessage<TSelf, TCode>
    where TCode : struct, Enum
{
    static abstract TCode Code { get; }
}
