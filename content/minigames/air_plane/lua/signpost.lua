-- The signpost at Lighthouse Point is a plain building. A tap on it lets a paper plane fly.
local old
old = patch('Town.BuildGameObject', 'OnClick', function(self)
  if self.m_data.resource_id == 2447000 then static('Town.AirPlaneGameView').Show() else old(self) end
end)
