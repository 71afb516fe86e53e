using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Templates;

/// <summary>What nodes from templates can do beside others.</summary>
public static class TemplateNodes
{
    extension(Node node)
    {
        /// <summary>
        /// Builds the node's element anew as the last child of a parent, for rows and cells. The copy is as in the template,
        /// not as the node is now, and active even if the original is hidden.
        /// </summary>
        public Node Copy(Node parent) => TemplateBuilder.Copy(node, parent);
    }
}
